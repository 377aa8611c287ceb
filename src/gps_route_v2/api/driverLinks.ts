import * as z from 'zod/mini'
import { text, untyped, whole } from '../../core/rest/kinds'

export const DriverLinkRequest = z.object({
  vehicleId: z.int(),
  macId: untyped,
  phoneNum: text,
  feature: text,
  vehicleNo: text,
})
export type DriverLinkRequest = z.input<typeof DriverLinkRequest>

export const DriverLinkMessage = z.object({
  /** Ready to be shared. Carries the link that unlocks the engine. */
  messageText: text,
})
export type DriverLinkMessage = z.infer<typeof DriverLinkMessage>

export const DeviceCommandRequest = z.object({ vehicleId: whole, macId: text, feature: text })
export type DeviceCommandRequest = z.input<typeof DeviceCommandRequest>

/** What the owner sees after sharing a link. Compare with `sameFields`. */
export const LinkShareScreenData = z.object({
  /** Epoch seconds. */
  endTime: whole,
  phoneNum: text,
  videoUrl: text,
  thumbnail: text,
})
export type LinkShareScreenData = z.infer<typeof LinkShareScreenData>
