import * as z from 'zod/mini'
import { flag, list, nested, readOnly, real, text, whole } from '../../core/rest/kinds'
import { VehicleListLatLngDetail } from './latLngDetail'

export const VehicleLocationStatus = z.object({
  latLngDTO: nested(VehicleListLatLngDetail),
  ignState: text,
  fuelOn: readOnly(flag),
  acState: flag,
  speed: readOnly(text),
  volt: text,
  gsm: text,
  mode: text,
  angle: real,
  noInfoQVRemarks: text,
  offlineLocation: flag,
  cautionMessage: text,
  lMode: text,
})
export type VehicleLocationStatus = z.infer<typeof VehicleLocationStatus>

export const TemplateVariable = z.object({
  id: text,
  key: text,
  ctaAction: text,
  variable: list(z.string()),
})
export type TemplateVariable = z.infer<typeof TemplateVariable>

export const VehicleBottomMessage = z.object({
  /** "TICKET", "ALERT", "PENALTY" … */
  messageCategory: text,
  actionText: text,
  orderId: whole,
  actionTextEnum: text,
  ticketStatus: text,
  /** "WIRE_CUT", "LOW_NETWORK", "GPS_ISSUES" … */
  state: text,
  showPenaltyElement: readOnly(flag),
  message: text,
  ticketId: list(z.int()),
  templateVariables: list(TemplateVariable),
})
export type VehicleBottomMessage = z.infer<typeof VehicleBottomMessage>

export const PricePlan = z.object({
  billingCycle: text,
  price: whole,
  extraDisPct: whole,
  basePrice: whole,
  showMsg: flag,
  extraDis: whole,
  absDisc: whole,
  hardwareType: text,
  cstPrYr: whole,
  dS: flag,
  mBc: flag,
})
export type PricePlan = z.infer<typeof PricePlan>

export const VehicleMetadata = z.object({
  dcp: text,
  pa: text,
  oa: text,
  pv: text,
  expiredMsg: text,
  mrp: list(PricePlan),
})
export type VehicleMetadata = z.infer<typeof VehicleMetadata>

/** One truck of the fleet. The host gets it back as "vehicleData": see `write`. */
export const VehicleSummary = z.object({
  /** Driven today. */
  disInKM: real,
  drvName: text,
  drvNo: text,
  mode: text,
  locDTO: nested(VehicleLocationStatus),
  viewStatus: flag,
  raiseEscalation: flag,
  renewalStatus: text,
  locStatus: text,
  helpChatNumber: text,
  nextRenewalTime: whole,
  hardwareType: text,
  bottomMessage: nested(VehicleBottomMessage),
  metadata: nested(VehicleMetadata),
  dataSince: whole,
  parkLockActive: flag,
  parkLockLat: real,
  parkLockLng: real,
  modelProductType: text,
  helplineNumber: text,
  vId: whole,
  vNo: text,
})
export type VehicleSummary = z.infer<typeof VehicleSummary>

export const VehicleListPage = z.object({ list: list(VehicleSummary) })
export type VehicleListPage = z.infer<typeof VehicleListPage>

export type VehicleListQuery = { searchText: string | null }
