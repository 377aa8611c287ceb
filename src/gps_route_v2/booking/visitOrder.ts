/*
 * Turns the state of the booking into what ordering needs: the price, the first gap in the form
 * and the request itself. These functions only read the state they are given, so the controller
 * can check it again after each wait.
 */
import type { ErrorField } from '../../core/enums'
import type { EscalationOrderRequest, PaymentFlowDetails } from '../api/escalations'
import type { VisitBookingState } from './escalationBookingController'
import { chosenTimes } from './visitTimes'

/** Rupees. A free visit costs nothing. */
export const priceOf = ({ packageDTO }: PaymentFlowDetails): number => packageDTO.price ?? 0

/** The first that is missing, in the form's order. */
export function missingField({
  day,
  time,
  state,
  city,
  driverNumber,
}: VisitBookingState): ErrorField {
  // The entry for a truck that is away is a chosen day without a date, and counts as none.
  if (!day || day.dt === null) return 'date'
  if (!time) return 'time'
  if (!state) return 'state'
  if (!city) return 'city'
  // Exactly ten characters pass; nine or eleven give 'driverNumber'.
  return driverNumber.length === 10 ? 'none' : 'driverNumber'
}

/** All but the moment of the order. */
export function orderRequest(booking: VisitBookingState): EscalationOrderRequest {
  // orderVisit compares visits by their JSON text, which leaves out the undefined time, so equal
  // choices give equal texts. A real moment here would make each attempt a new order.
  const { day, time, state, city, driverNumber, payment } = booking
  return {
    alternateNumber: '',
    availableLocationState: state?.name,
    driverNumber,
    issueType: '',
    source: 'TORVIQUE',
    vehicleNumber: '',
    availableLocation: `${city?.name ?? ''}, ${state?.name ?? ''}`,
    ...chosenTimes(day, time),
    cityId: city?.id ?? 0,
    packageId: payment?.packageDTO.id,
    sid: state?.id,
    time: undefined,
  }
}
