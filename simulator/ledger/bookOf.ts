import type { Context } from 'hono'
import type { ServiceEnv } from '../services/envelope'
import { LedgerBook } from './book'
import { SampleBook } from './sampleBook'

/** The book that is chosen on the simulator's page. */
export const bookOf = ({ env }: Context<ServiceEnv>): LedgerBook =>
  env.of(env.switches.ledgerBook === 'empty' ? LedgerBook : SampleBook)
