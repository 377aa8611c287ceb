/*
 * Warns an owner whose earlier payment has no known outcome and leads him to the ticket of that
 * order. It is meant for the controller's PaymentInDoubt step, whose doubtful payment fits here.
 */
import { type KeptPayment, Payments } from '../../core/payments'
import type { PageOpener } from '../../toolkit/navigator'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import warning from '../assets/images/vehicleDetail/warning.svg'
import { InfoActionSheet } from '../live/menus/InfoActionSheet'
import { openVehicleTicket } from '../live/menus/vehicleScreenLinks'

/** Nobody has told how his payment went: he looks at its ticket, and can pay again after that. */
export function showPaymentInDoubt(navigator: PageOpener, payment: KeptPayment): void {
  const viewTicket = () => {
    // Not awaited, so the ticket opens at once.
    void Payments.warn(payment)
    // Without a kept order or ticket number this passes undefined.
    openVehicleTicket(payment.details?.order?.ticketId?.toString())
  }
  showTransparentBottomSheet(
    navigator,
    <InfoActionSheet
      picture={<img src={warning} alt="" className="size-50" />}
      title="You may already have paid"
      message="We don’t know yet how your payment went. Please look at your ticket before you pay again."
      button="View ticket"
      onButton={viewTicket}
    />,
  )
}
