import type { ScreenStatus } from '../../core/enums'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { launchContext } from '../launchContext'
import { CloseButtonBar } from '../live/menus/CloseButtonBar'
import { StatusView } from './StatusView'
import { unlockText } from './unlockTexts'

type StatusScreenPageProps = {
  status: ScreenStatus
  /** Sends again what failed, where that can help. */
  onRetry?: () => void
}

/** How the driver's unlocking ended. */
export function StatusScreenPage({ status, onRetry }: StatusScreenPageProps) {
  return (
    <PageFrame
      appBar={<CloseButtonBar />}
      footer={
        onRetry && (
          <div className="p-16">
            <AppButton.filled label={unlockText('gps_vd_ubl_dr_retry')} onTap={onRetry} />
          </div>
        )
      }
    >
      <div className="flex min-h-full items-center justify-center">{contents[status]()}</div>
    </PageFrame>
  )
}

const contents: Record<ScreenStatus, () => React.ReactNode> = {
  success: () => StatusView.unlockSuccess(launchContext().vNo ?? '--'),
  linkExpire: StatusView.linkExpired,
  somethingWentWrong: () =>
    StatusView.withErrorImage({
      title: unlockText('gps_vd_ubl_dr_error_text'),
      subtitle: unlockText('gps_vd_ubl_dr_error_text_sub'),
    }),
}
