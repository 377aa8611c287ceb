import * as z from 'zod/mini'
import { orElse, whole } from '../../core/rest/kinds'

const required = z.string().check(z.minLength(1))

/** What a driver's link brings along. */
const DriverUnlockArgs = z.object({
  token: required,
  macId: required,
  vId: whole,
  serviceId: required,
  charId: required,
  /** Hexadecimal digits. */
  command: z.string().check(z.regex(/^([\da-f]{2})+$/i)),
  /** Epoch seconds. */
  endTime: orElse(z.int(), 0),
})
export type DriverUnlockArgs = z.infer<typeof DriverUnlockArgs>

/** None for a link that can't unlock an engine. */
export function driverUnlockArgs(filter: string | null): DriverUnlockArgs | undefined {
  try {
    return z.parse(DriverUnlockArgs, JSON.parse(filter ?? '{}'))
  } catch {
    return undefined
  }
}
