import { AppButton } from '../../widgets/AppButton'
import { failureText } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { CloseButtonBar } from '../live/menus/CloseButtonBar'
import { StatusView } from './StatusView'
import { unlockText } from './unlockTexts'

/** A call of the owner's failed; the cause is named where it is known. */
export function OwnerErrorPage({ failure, onRetry }: { failure: unknown; onRetry: () => void }) {
  return (
    <PageFrame
      appBar={<CloseButtonBar />}
      className="bg-page"
      footer={
        <div className="p-16">
          <AppButton.filled label={unlockText('gps_vd_ubl_op_retry')} onTap={onRetry} />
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

export const ownerErrorText = () =>
  unlockText('gps_vd_ubl_dr_error_text_sub', {
    otherwise: 'We’re doing our best to fix the problem, please try again later',
  })
