/*
 * Shows a notice about one feature and service mode. The feature key picks the picture and the
 * texts, and also the name that goes along with the reported events. Only the 'service' key gets a
 * button that sends something to the controls holder; for the siren and the engine lock the button
 * just closes the sheet.
 */
import { gpsContent } from '../../../core/staticContent'
import { usePage } from '../../../toolkit/navigator'
import { useHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { PictureSheet } from '../../../widgets/PictureSheet'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { type ObdFeatureKey, VehicleControlsController } from './vehicleControlsController'

/** Why siren and engine lock rest while the truck is in service mode; and how to leave it. */
export function FeatureDisabledSheet({ feature }: { feature: ObdFeatureKey }) {
  const page = usePage()
  const controls = useHolder(VehicleControlsController)
  const { picture, title, text } = notices[feature]
  // Shared by the view, close and turn-off events, so each of them can be told apart by feature.
  const pairs = { feature_name: controls.features[feature].name }
  useOpened(() => TrackingAnalytics.trackView('bottom_sheet', 'feature_disabled_view', { pairs }))
  // Sends the wish and closes at once, so the outcome isn't shown in this sheet.
  const turnOff = () => {
    controls.add({ kind: 'ToggleServiceMode', on: false })
    page.close()
    TrackingAnalytics.trackClick('bottom_sheet', 'turn_off_click', { pairs })
  }
  return (
    <PictureSheet
      badge={
        <RemoteImage
          address={gpsContent(`img/${picture}`)}
          alt=""
          width={50}
          height={50}
          className="rounded-full"
        />
      }
      title={title}
      text={text}
      onClose={() => TrackingAnalytics.trackClick('bottom_sheet', 'close_btn', { pairs })}
    >
      {feature === 'service' ? (
        <AppButton.command label="Yes, Turn off" onTap={turnOff} />
      ) : (
        <AppButton.filled label="OK" onTap={() => page.close()} />
      )}
    </PictureSheet>
  )
}

/**
 * The keys are those of the features, which lets the sheet look up its notice directly. `picture`
 * is a bare file name that gets `img/` put before it. The siren and engine notices ask for service
 * mode to be turned off, which is done through the 'service' one.
 */
const notices = {
  service: {
    picture: 'gps_service.png',
    title: 'Turn OFF service mode?',
    text: 'Doing this will activate the ‘siren’ and the ‘stop engine’ features.',
  },
  alarm: {
    picture: 'gps_siren.png',
    title: 'Siren disabled in Service Mode',
    text: 'you need to turn off service mode to use siren feature',
  },
  engine: {
    picture: 'gps_unlock.png',
    title: 'Lock engine disabled in Service Mode',
    text: 'you need to turn off service mode to use lock engine feature',
  },
}
