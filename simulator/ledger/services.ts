/*
 * Joins the routes for entries, parties and payments into one Hono app, adding no prefix to their
 * paths.
 */
import { Hono } from 'hono'
import type { ServiceEnv } from '../services/envelope'
import { entries } from './entries'
import { parties } from './parties'
import { payments } from './payments'

export const services = new Hono<ServiceEnv>()
for (const family of [entries, parties, payments]) services.route('/', family)
