/*
 * Holds the shapes for booking an installer's visit: the order and its result, the package to pay
 * for, the places to choose from, and the free days and hours. The schemas check data at run time,
 * and the types are derived from them, so a field is changed in one place. Day and time slots also
 * gain a card state while they are parsed.
 */
import * as z from 'zod/mini'
import type { CardStates } from '../../core/enums'
import { flag, real, text, untyped, whole } from '../../core/rest/kinds'

/** Books an installer's visit. */
export const EscalationOrderRequest = z.object({
  alternateNumber: text,
  availableLocationState: text,
  driverNumber: text,
  issueType: text,
  source: text,
  vehicleNumber: text,
  availableLocation: text,
  /** Epoch seconds. */
  availableTime: whole,
  /** Epoch seconds. */
  availableToTime: whole,
  cityId: whole,
  packageId: whole,
  sid: whole,
  /** Epoch milliseconds. */
  time: whole,
})
/**
 * The shape before parsing, which callers fill in. The types of answers use z.infer, the shape
 * after it.
 */
export type EscalationOrderRequest = z.input<typeof EscalationOrderRequest>

export const EscalationOrderResult = z.object({
  escalationId: whole,
  orderId: whole,
  ticketId: whole,
  installerDetailText: text,
})
export type EscalationOrderResult = z.infer<typeof EscalationOrderResult>

export const VisitPackage = z.object({
  id: whole,
  name: text,
  price: real,
  discount: real,
  preSelected: untyped,
  gstBreakdown: untyped,
  campaignId: untyped,
  deleted: flag,
})
export type VisitPackage = z.infer<typeof VisitPackage>

/**
 * The package is not optional: details that come with null in its place fail the check as a whole.
 */
export const PaymentFlowDetails = z.object({
  packageDTO: VisitPackage,
  isPaymentFlow: flag,
  isAmountRefundable: flag,
  /** Epoch seconds. */
  freeVisitValidTill: whole,
})
export type PaymentFlowDetails = z.infer<typeof PaymentFlowDetails>

export const AreaSearchResult = z.object({
  city: text,
  state: text,
  pid: text,
  /** The address line. */
  a: text,
  alat: real,
  alon: real,
  /** The state's id. */
  sid: whole,
})
export type AreaSearchResult = z.infer<typeof AreaSearchResult>

export const EscalationCity = z.object({
  name: text,
  state: text,
  stateId: untyped,
  id: whole,
  latitude: real,
  longitude: real,
})
export type EscalationCity = z.infer<typeof EscalationCity>

export const EscalationState = z.object({ id: whole, name: text })
export type EscalationState = z.infer<typeof EscalationState>

/** Without `dt` it stands for "the vehicle is not available". */
export const VisitDaySlot = withCardState(
  z.object({
    /** Epoch seconds. */
    dt: whole,
    d: text,
    /** Whether it can be chosen. */
    b: z.boolean(),
  }),
)
/**
 * Includes cardState, since z.infer gives what the transform returns.
 */
export type VisitDaySlot = z.infer<typeof VisitDaySlot>

export const VisitTimeSlot = withCardState(
  z.object({
    /** First hour of the day. */
    s: whole,
    /** Last hour of the day. */
    e: whole,
    /** Whether it can be chosen. */
    b: z.boolean(),
  }),
)
export type VisitTimeSlot = z.infer<typeof VisitTimeSlot>

/**
 * Adds the state that a slot's card starts with: b true gives "unselected", false gives
 * "disabled", and none starts out selected. Has to stay a function declaration, which is hoisted:
 * the slot schemas above call it while the module loads.
 */
function withCardState<Slot extends { b: boolean }>(slot: z.ZodMiniType<Slot>) {
  const cardOf = ({ b }: Slot): CardStates => (b ? 'unselected' : 'disabled')
  return z.pipe(
    slot,
    z.transform((read: Slot) => ({ ...read, cardState: cardOf(read) })),
  )
}
