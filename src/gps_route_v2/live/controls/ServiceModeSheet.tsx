import { gpsContent } from '../../../core/staticContent'
import { usePage } from '../../../toolkit/navigator'
import { useWatchedHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { ChoiceGrid } from '../../../widgets/ChoiceChips'
import { PictureSheet } from '../../../widgets/PictureSheet'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { VehicleControlsController } from './vehicleControlsController'

/** Turns service mode on for some days. */
export function ServiceModeSheet() {
  const page = usePage()
  const controls = useWatchedHolder(VehicleControlsController)
  useOpened(() => {
    controls.add({ kind: 'PrepareServiceDays' })
    TrackingAnalytics.trackView('bottom_sheet', 'service_days_view')
  })
  const cancel = () => {
    page.close()
    TrackingAnalytics.trackClick('bottom_sheet', 'service_days_cancel')
  }
  const turnOn = () => {
    controls.add({ kind: 'ToggleServiceMode', on: true })
    page.close()
  }
  const { shownDayLabels, selectedDay, canSubmit } = controls
  return (
    <PictureSheet
      badge={
        <RemoteImage
          address={gpsContent('img/gps_alert.png')}
          alt=""
          width={50}
          height={50}
          className="rounded-full"
        />
      }
      title="Service mode alert!"
      text="Disable the siren even if the OBD is removed."
      onClose={() =>
        TrackingAnalytics.trackClick('bottom_sheet', 'close_btn', {
          pairs: { feature_name: 'service_mode' },
        })
      }
    >
      <div className="-mt-16 border-t border-line pt-16 text-left">
        {shownDayLabels.length > 0 && (
          <>
            <h3 className="medium-16 mb-12">Turn on service mode for:</h3>
            <ChoiceGrid
              label="Days of service mode"
              options={shownDayLabels.map((label, key) => ({ key, label }))}
              selected={selectedDay}
              onSelect={index => controls.add({ kind: 'SelectServiceDay', index })}
            />
          </>
        )}
        <div className="mt-24 flex gap-16">
          <AppButton.filled label="Cancel" className="bg-line text-ink" onTap={cancel} />
          <AppButton.command label="Turn ON" onTap={canSubmit ? turnOn : undefined} />
        </div>
      </div>
    </PictureSheet>
  )
}
