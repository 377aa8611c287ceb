/*
 * Joins the buying and the selling routes under one root, buying first.
 */
import { Hono } from 'hono'
import type { ServiceEnv } from '../services/envelope'
import { buying } from './buying'
import { selling } from './selling'

export const services = new Hono<ServiceEnv>().route('/', buying).route('/', selling)
