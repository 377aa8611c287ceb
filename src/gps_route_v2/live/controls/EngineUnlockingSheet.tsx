/*
 * Tells that the engine is being unlocked and offers two ways on: the screen about the shared
 * link, or an attempt from this phone. Both buttons report the click, close the sheet and open a
 * screen by its route name. The sheet itself neither sends a command nor follows one.
 */
import { gpsContent } from '../../../core/staticContent'
import { usePage } from '../../../toolkit/navigator'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { LottieAnimation } from '../../../widgets/LottieAnimation'
import { useTrackingRoutes } from '../../routes'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { StationarySpeedBadge } from '../map/SpeedRow'

/**
 * Groups the view and both clicks. The view's event name has the same text but is written out
 * separately, so changing this constant leaves it as it is.
 */
const CATEGORY = 'unlocking_bottom_sheet'

/** The engine is being unlocked: by the driver's link, or at once by the owner's own phone. */
export function EngineUnlockingSheet({ deviceAddress }: { deviceAddress: string }) {
  const page = usePage()
  const { open } = useTrackingRoutes()
  useOpened(() => TrackingAnalytics.trackView(CATEGORY, 'unlocking_bottom_sheet'))
  // The sheet is closed as well, so going back from the next screen doesn't lead to it.
  const showSharedLink = () => {
    TrackingAnalytics.trackClick(CATEGORY, 'link_shared_cta')
    page.close()
    open('driverLinkShared')
  }
  // The address goes to the route just as the sheet's opener gave it.
  const unlockHere = () => {
    TrackingAnalytics.trackClick(CATEGORY, 'unlock_myself_cta')
    page.close()
    open('bleFlow', { deviceAddress })
  }
  return (
    <CloseableBottomSheet>
      <div className="flex flex-col items-center gap-16 p-16 pt-24 pb-24">
        <div className="flex size-118 items-center justify-center rounded-full bg-[#e0f7fa]">
          <LottieAnimation address={gpsContent('doc/gps_lock_1.json')} width={102} height={102} />
        </div>
        <StationarySpeedBadge />
        <h2 className="medium-18 pb-8 text-center">Engine unlocking in progress...</h2>
        <AppButton.filled label="Go to link shared screen" onTap={showSharedLink} />
        <AppButton.outlined
          label="Try to unlock myself"
          className="border-ink text-ink"
          onTap={unlockHere}
        />
      </div>
    </CloseableBottomSheet>
  )
}
