/*
 * Shows the end of the driver's unlocking as a full page, with the view picked from a table by
 * status. A retry button appears in the footer only when the caller passes onRetry, and the
 * failure matters to the somethingWentWrong status alone.
 */
import type { ScreenStatus } from '../../core/enums'
import { Refusal, RestError } from '../../core/rest/apiResult'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { launchContext } from '../launchContext'
import { CloseButtonBar } from '../live/menus/CloseButtonBar'
import { StatusView } from './StatusView'
import { unlockText } from './unlockTexts'

type StatusScreenPageProps = {
  status: ScreenStatus
  /** What went wrong. */
  failure?: unknown
  /** Sends again what failed, where that can help. */
  onRetry?: () => void
}

/** How the driver's unlocking ended. */
export function StatusScreenPage({ status, failure, onRetry }: StatusScreenPageProps) {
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
      <div className="flex min-h-full items-center justify-center">{contents[status](failure)}</div>
    </PageFrame>
  )
}

/**
 * The Record type makes the compiler ask for an entry for each status. Entries are functions, so
 * texts and vehicle number are read at render.
 */
const contents: Record<ScreenStatus, (failure: unknown) => React.ReactNode> = {
  success: () => StatusView.unlockSuccess(launchContext().vNo ?? '--'),
  linkExpire: StatusView.linkExpired,
  somethingWentWrong: failure =>
    StatusView.withErrorImage({
      title: unlockText('gps_vd_ubl_dr_error_text'),
      subtitle: driverFailureText(failure),
    }),
}

/**
 * The order decides: words that came with a refusal win even when the phone is offline. After that
 * comes the offline text, then the one for a connection error; anything else, also no failure at
 * all, gets the general text.
 */
function driverFailureText(failure: unknown): string {
  if (failure instanceof Refusal && failure.words) return failure.words
  if (!navigator.onLine) return unlockText('gps_vd_ubl_dr_offline')
  const isSilent = failure instanceof RestError && failure.kind === 'connection'
  return unlockText(isSilent ? 'gps_vd_ubl_dr_no_answer' : 'gps_vd_ubl_dr_error_text_sub')
}
