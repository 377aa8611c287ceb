import * as z from 'zod/mini'
import type { OBDResponseStatus } from '../../core/enums'
import { text, untyped, whole } from '../../core/rest/kinds'

/** Asks for the command that a phone near the truck writes to its device over Bluetooth. */
export const UnlockCommandQuery = z.object({ vehicleId: whole, macId: text, feature: text })
export type UnlockCommandQuery = z.input<typeof UnlockCommandQuery>

export const DeviceCommand = z.object({
  /** Hexadecimal digits. */
  command: text,
  serviceId: text,
  charId: text,
})
export type DeviceCommand = z.infer<typeof DeviceCommand>

export const DeviceResponseReport = z.object({
  vehicleId: whole,
  macId: text,
  feature: text,
  deviceResponse: untyped,
})
export type DeviceResponseReport = z.input<typeof DeviceResponseReport>

/** "stopVehicle" cuts the engine's supply. */
export type RelayCommand = { vId: number | null; relayStatus: 'startVehicle' | 'stopVehicle' }

export type ObdChangeRequest = {
  vId: number | null
  /** The state before the change. */
  status: 'ON' | 'OFF'
  /** Seconds. */
  duration?: number | null
  type: 'service' | 'engine-lock' | 'siren'
}

export const ObdChangeBody = z.object({ old_status: text, duration: whole })

export const ObdChangeAnswer = z.object({
  status: z.pipe(
    text,
    z.transform(
      (status: string | null): OBDResponseStatus => (status === 'DONE' ? 'obdDone' : 'obdNoInfo'),
    ),
  ),
})
export type ObdChangeAnswer = z.infer<typeof ObdChangeAnswer>
