import { Hono } from 'hono'
import type { ServiceEnv } from '../services/envelope'

export const services = new Hono<ServiceEnv>()
