import { History, Radio } from 'lucide-react'
import type { ReactNode } from 'react'
import { Provide } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { useTrackingRoutes } from '../routes'
import { TrackingAnalytics } from '../trackingAnalytics'
import { DriverDetailsController } from './driverDetailsController'
import { FlagToggleController } from './flagToggleController'
import { LiveVehicleScreen } from './LiveVehicleScreen'
import { RelayControlController } from './relayControlController'
import { VehicleControlsController } from './vehicleControlsController'

/** The truck as it is now. Its history is a page of its own. */
export function LiveLocationScreen() {
  return (
    <Provide
      holders={[
        [RelayControlController, () => new RelayControlController()],
        [VehicleControlsController, () => new VehicleControlsController()],
        [FlagToggleController, () => new FlagToggleController()],
        [DriverDetailsController, () => new DriverDetailsController()],
      ]}
    >
      <PageFrame footer={<LiveTabs />}>
        <LiveVehicleScreen />
      </PageFrame>
    </Provide>
  )
}

function LiveTabs() {
  const open = useTrackingRoutes()
  const openHistory = () => {
    open('gpsroute')
    TrackingAnalytics.trackClick('view_more_menu', 'route_history_tab')
  }
  return (
    <nav className="relative flex min-h-48 shadow-[0_-1px_8px_#0000001f]">
      <LiveTabItem label="Live" icon={<Radio size={20} />} selected />
      <LiveTabItem label="Route History" icon={<History size={20} />} onTap={openHistory} />
    </nav>
  )
}

function LiveTabItem({
  label,
  icon,
  selected = false,
  onTap,
}: {
  label: string
  icon: ReactNode
  selected?: boolean
  onTap?: () => void
}) {
  return (
    <AppButton
      label={label}
      leading={icon}
      onTap={onTap}
      className={`medium14 flex-1 rounded-none border-b-2 ${selected ? 'border-brand text-brand' : 'border-transparent text-ink'}`}
    />
  )
}
