/*
 * Shows a training video about entry and exit alerts above a button that leads to adding a place.
 * Whether the button starts the add flow or returns to one under way depends on showAddFlow, which
 * also has a say in where the back arrow leads. How much of the video was seen is reported through
 * the tile's callbacks, together with the way it ended.
 */
import { gpsContent } from '../../core/staticContent'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolder } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { useScreenHeight } from '../../widgets/useScreenHeight'
import { VideoThumbnailTile } from '../../widgets/VideoThumbnailTile'
import { GeofenceTitle } from './GeofenceTitle'
import { onboardingEvents } from './geofenceEvents'
import { useAddGeofence } from './geofenceFlow'
import { GeofenceScreenController } from './geofenceScreenController'

/** Explains what saved places are good for. */
export function GeofenceOnboardingScreen({
  showAddFlow,
}: {
  /** False where the owner is adding a place already, and goes on with that. */
  showAddFlow: boolean
}) {
  const page = usePage()
  const navigator = useNavigator()
  // The video tile takes 63 percent of this height: 504 on a screen of 800.
  const height = useScreenHeight()
  const add = useAddGeofence()
  const { savedCount } = useHolder(GeofenceScreenController)
  useOpened(onboardingEvents.opened)
  // The first call fixes how the video ended. The tile then hands over the video element, so the
  // position is read at that moment and not when the page renders.
  const ended = (dismissType: string) => (video: HTMLVideoElement) =>
    onboardingEvents.videoClosed(shareSeen(video), dismissType)
  return (
    <PageFrame
      appBar={
        <AppBar
          title={<GeofenceTitle />}
          onBack={() => {
            // An owner without places gets here from GeofenceListPage, which has put this page in
            // its own place, so there may be no page of the module to go back to. One with saved
            // places returns to where he came from.
            if (showAddFlow && savedCount === 0) navigator.leaveModule()
            else page.close()
          }}
        />
      }
      footer={
        <div className="border-t border-line p-16">
          <AppButton.filled
            label="+ Add location"
            onTap={() => {
              onboardingEvents.adding()
              if (showAddFlow) add()
              else page.close()
            }}
          />
        </div>
      }
    >
      <div className="px-16 pt-16 pb-16">
        <div className="flex justify-center overflow-hidden rounded-12 border border-line">
          <VideoThumbnailTile
            videoUrl={gpsContent('video/geofence_training.mp4')}
            thumbnail={gpsContent('img/gps_thumbnail_image.png')}
            height={0.63 * height}
            width={400}
            playIconWidth={80}
            cornerRadius={16}
            onTap={onboardingEvents.videoOpened}
            onClose={ended('screen back')}
            onBack={ended('device back')}
            onHidden={ended('app kill')}
          />
        </div>
        <p className="medium-16 px-16 pt-16 text-center">
          Watch video to learn about entry/exit alerts (geofence) and how to use it
        </p>
      </div>
    </PageFrame>
  )
}

/** Percent in quarters. A video that never loaded counts as seen. */
function shareSeen({ currentTime, duration }: HTMLVideoElement): string {
  // Both times are cut to whole seconds first: 50.9 of 120.4 seconds counts as 50 of 120, about
  // 41.7 percent, which the next line lowers to 25 and the last one sends as "25.0".
  const share = (Math.floor(currentTime) / Math.floor(duration)) * 100
  // The duration is NaN until the video's metadata has loaded, and one under a second is cut to 0,
  // so the division may give no finite number. Without this check the event would carry "NaN".
  const quarter = Number.isFinite(share) ? Math.min(100, Math.floor(share / 25) * 25) : 100
  return quarter.toFixed(1)
}
