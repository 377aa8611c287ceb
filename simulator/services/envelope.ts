/*
 * Gives the services one JSON shape for success, refusal and failure. A refusal is a normal return
 * with HTTP status 200, while a thrown error passes through `explainError` and gets a status of
 * 400 or above. `serverTime` is in milliseconds, unlike the seconds that `now()` gives.
 */
import type { Context } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import type { Session } from './session'

/** Every call of the services finds its session as `c.env`. */
export interface ServiceEnv {
  Bindings: Session
}

export function succeed(c: Context, data: unknown, message = 'Success') {
  return c.json({ success: true, message, errorCode: null, serverTime: Date.now(), data })
}

/** An answer that came through and says no. */
export function refuse(c: Context, message: string, data: unknown = null) {
  return c.json({ success: false, message, errorCode: 'REFUSED', serverTime: Date.now(), data })
}

export function explainError(error: Error, c: Context) {
  // A SyntaxError is what `c.req.json()` throws on a malformed body, so it counts as the caller's
  // mistake, like a failed schema.
  const isUnreadable = error instanceof z.ZodError || error instanceof SyntaxError
  const status = isUnreadable ? 400 : error instanceof HTTPException ? error.status : 500
  const message = error instanceof z.ZodError ? z.prettifyError(error) : error.message
  if (status === 500) console.error(error)
  const errorCode = String(status)
  return c.json({ success: false, message, errorCode, serverTime: Date.now(), data: null }, status)
}

/**
 * Query values arrive as text: "12" becomes 12, while a missing value becomes NaN and fails.
 */
export const wholeNumber = z.coerce.number().int()
