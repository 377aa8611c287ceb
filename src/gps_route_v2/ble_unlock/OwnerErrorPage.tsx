/*
 * Shows a failed call of the owner's as a full page with one way onward in the footer. With
 * onRetry that is a retry button, without it the ticket button, which needs a
 * DriverDetailsController provided above this page.
 */
import { AppButton } from '../../widgets/AppButton'
import { failureText } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { CloseButtonBar } from '../live/menus/CloseButtonBar'
import { RaiseTicketButton } from './RaiseTicketButton'
import { StatusView } from './StatusView'
import { unlockText } from './unlockTexts'

type OwnerErrorPageProps = {
  failure: unknown
  /** Left out where only a ticket can help. */
  onRetry?: () => void
}

/** A call of the owner's failed; the cause is named where it is known. */
export function OwnerErrorPage({ failure, onRetry }: OwnerErrorPageProps) {
  return (
    <PageFrame
      appBar={<CloseButtonBar />}
      className="bg-page"
      footer={
        <div className="p-16">
          {onRetry ? (
            <AppButton.filled label={unlockText('gps_vd_ubl_op_retry')} onTap={onRetry} />
          ) : (
            <RaiseTicketButton />
          )}
        </div>
      }
    >
      <div role="alert" className="flex min-h-full items-center justify-center">
        {StatusView.withErrorImage({
          title: unlockText('gps_vd_ubl_dr_error_text', { otherwise: 'Something went wrong!' }),
          subtitle: failureText(failure, ownerErrorText()),
        })}
      </div>
    </PageFrame>
  )
}

/**
 * Looked up at each call, not once at load. The page hands it to failureText together with the
 * failure, as the sentence for a cause that isn't known.
 */
export const ownerErrorText = () =>
  unlockText('gps_vd_ubl_dr_error_text_sub', {
    otherwise: 'We’re doing our best to fix the problem, please try again later',
  })
