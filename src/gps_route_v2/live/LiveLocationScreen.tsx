import { History, Radio } from 'lucide-react'
import { Provide } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { useTrackingRoutes } from '../routes'
import { TrackingAnalytics } from '../trackingAnalytics'
import { RelayControlController } from './controls/relayControlController'
import { VehicleControlsController } from './controls/vehicleControlsController'
import { LiveVehicleScreen } from './LiveVehicleScreen'
import { FlagToggleController } from './map/flagToggleController'

/** The truck as it is now. Its history is a page of its own. */
export function LiveLocationScreen() {
  return (
    <Provide
      holders={[
        [RelayControlController, () => new RelayControlController()],
        [VehicleControlsController, () => new VehicleControlsController()],
        [FlagToggleController, () => new FlagToggleController()],
      ]}
    >
      <PageFrame footer={<LiveTabs />}>
        <LiveVehicleScreen />
      </PageFrame>
    </Provide>
  )
}

function LiveTabs() {
  const { open } = useTrackingRoutes()
  const tab = 'medium-14 flex flex-1 items-center justify-center gap-10 rounded-none border-b-2'
  return (
    <nav className="relative flex min-h-48 shadow-bar">
      <span aria-current="page" className={`${tab} border-brand text-brand`}>
        <Radio size={20} aria-hidden />
        Live
      </span>
      <AppButton
        className={`${tab} border-transparent text-ink`}
        onTap={() => {
          open('gpsroute')
          TrackingAnalytics.trackClick('view_more_menu', 'route_history_tab')
        }}
      >
        <History size={20} aria-hidden />
        Route History
      </AppButton>
    </nav>
  )
}
