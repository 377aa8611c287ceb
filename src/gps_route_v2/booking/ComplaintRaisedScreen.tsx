import { GpsHostBridge } from '../../core/gpsHostBridge'
import { useBackKey, useNavigator } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import type { EscalationOrderResult } from '../api/escalations'
import success from '../assets/images/success.svg'
import { bookingEvents } from './bookingEvents'

type ComplaintRaisedScreenProps = { order: EscalationOrderResult; isPaid: boolean }

/** The end of the booking: from here the owner returns to the host. */
export function ComplaintRaisedScreen({ order, isPaid }: ComplaintRaisedScreenProps) {
  const navigator = useNavigator()
  const { ticketId, installerDetailText } = order
  useOpened(() => bookingEvents.raised(ticketId))
  const leave = () => {
    bookingEvents.raisedRead(ticketId)
    void GpsHostBridge.notifyTicketRaised()
    navigator.leaveModule()
  }
  useBackKey(leave)
  return (
    <PageFrame
      footer={
        <>
          <p className="medium-14 bg-brand-soft py-6 text-center text-brand">
            No need to call our helpline
          </p>
          <div className="p-16">
            <AppButton.command label="Okay" onTap={leave} />
          </div>
        </>
      }
    >
      <div className="flex min-h-full flex-col items-center justify-center p-16 text-center">
        <img src={success} alt="" className="size-50" />
        <h1 className="semiBold-20 mt-24">{isPaid ? 'Payment received' : 'Complaint raised!'}</h1>
        {isPaid && <p className="regular-16">Complaint raised successfully</p>}
        {installerDetailText && (
          <p className="regular-14 mt-12 rounded-8 bg-[#f3eaff] px-12 py-8 whitespace-pre-wrap text-[#6b21c8]">
            {installerDetailText}
          </p>
        )}
      </div>
    </PageFrame>
  )
}
