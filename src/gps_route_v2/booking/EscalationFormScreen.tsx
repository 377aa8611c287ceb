import { useEffect, useRef } from 'react'
import { mayHaveArrived } from '../../core/rest/apiResult'
import { type OpenPage, useNavigator, useOnTop } from '../../toolkit/navigator'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { failureText } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { Spinner } from '../../widgets/Spinner'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { hideSnackBar, showSnackBar } from '../../widgets/snackBar'
import type { EscalationOrderResult } from '../api/escalations'
import { useTrackingRoutes } from '../routes'
import { bookingEvents } from './bookingEvents'
import { DriverContactCard } from './DriverContactCard'
import { EscalationBookingController, type VisitBookingState } from './escalationBookingController'
import { PaymentSummarySheet } from './PaymentSummarySheet'
import { forgetOrder, isPaidFor, onVisitPaid, payVisit } from './placedOrders'
import { showPaymentInDoubt } from './showPaymentInDoubt'
import { VehicleLocationCard } from './VehicleLocationCard'
import { VisitDateTimeStep } from './VisitDateTimeStep'
import { priceOf } from './visitOrder'

/** Books an installer's visit for a truck that sends nothing. */
export const EscalationFormScreen = () => (
  <Provide holders={[[EscalationBookingController, () => new EscalationBookingController()]]}>
    <EscalationForm />
  </Provide>
)

function EscalationForm() {
  const navigator = useNavigator()
  const booking = useHolder(EscalationBookingController)
  const state = useHolderState(booking)
  const time = useRef<HTMLElement>(null)
  const location = useRef<HTMLElement>(null)
  const driver = useRef<HTMLElement>(null)
  const summary = useRef<OpenPage>(undefined)
  const isOnTop = useOnTop()
  const pay = usePayment()

  useOpened(() => {
    bookingEvents.formShown()
    booking.add({ kind: 'LoadDaySlots' })
  })
  // Once the card says what is missing: on a small phone it may lie out of sight.
  useEffect(() => {
    if (state.kind !== 'BookingFieldError') return
    const cards = { date: time, time, state: location, city: location, driverNumber: driver }
    const card = state.error !== 'none' && cards[state.error].current
    if (card) card.scrollIntoView({ behavior: 'smooth', block: 'nearest' })
  }, [state])
  useHolderListener(booking, next => {
    if (next.isBusy) hideSnackBar() // it told of the try before
    switch (next.kind) {
      case 'PaymentDetailsReady':
        return isOnTop && showSummary() // not over what he has opened meanwhile
      case 'PaymentDetailsMissing':
        return showSnackBar('packages for the issue type does not exist')
      case 'PaymentDetailsFailed':
        return showSnackBar(failureText(next.failure, 'The price could not be loaded. Try again.'))
      case 'PaymentInDoubt':
        return showPaymentInDoubt(navigator, next.doubtful!)
      case 'OrderFailed':
        return showSnackBar(orderFailureText(next.failure))
      case 'OrderCreated':
        // An order to pay for waits for the next "Pay" when he has closed the summary.
        return (summary.current || priceOf(next.payment!) <= 0) && pay(next)
    }
  })
  const showSummary = () => {
    const sheet = showTransparentBottomSheet(navigator, <PaymentSummarySheet />)
    summary.current = sheet
    void sheet.result.then(() => {
      summary.current = undefined
    })
  }
  const next = () => {
    bookingEvents.next()
    booking.add({ kind: 'ValidateBooking' })
  }
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar
          title={<span className="regular-14 text-grey">Issue type - </span>}
          onBack={navigator.leaveModule}
        />
      }
      footer={
        <div className="bg-white p-16">
          <AppButton.filled aria-label="Next" onTap={next}>
            {state.isBusy ? <Spinner className="size-24 text-white" /> : 'Next'}
          </AppButton.filled>
        </div>
      }
    >
      <div className="flex flex-col gap-12 py-16">
        <VisitDateTimeStep ref={time} />
        <VehicleLocationCard ref={location} />
        <DriverContactCard ref={driver} />
      </div>
    </PageFrame>
  )
}

const orderFailureText = (failure: unknown) =>
  mayHaveArrived(failure)
    ? 'The visit may already be booked. Please look at your tickets before you try again.'
    : failureText(failure, 'The visit is not booked. Try again.')

/** Leads a paid visit to the host's payment, and an order that is settled to its confirmation. */
function usePayment() {
  const { openAlone } = useTrackingRoutes()
  const confirm = (order: EscalationOrderResult, isPaid: boolean) => {
    forgetOrder(order)
    openAlone('complaintRaisedScreen', { order, isPaid })
  }
  useOpened(() => onVisitPaid(order => confirm(order, true)))
  return async ({ order, payment }: VisitBookingState) => {
    const price = priceOf(payment!)
    if (price > 0 && !(await isPaidFor(order!))) await payVisit(order!, price)
    else confirm(order!, price > 0)
  }
}
