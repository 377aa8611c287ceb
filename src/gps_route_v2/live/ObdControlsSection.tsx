import { useEffect, useRef } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import type { ObdBottomMenu } from '../api/vehicleMenus'
import { TrackingAnalytics } from '../trackingAnalytics'
import { LiveVehicleMapController } from './liveVehicleMapController'
import { showNetworkIssueSheet } from './NetworkIssueSheet'
import { ObdControlTile } from './ObdControlTile'
import { RelayStatusController } from './relayStatusController'
import {
  type ObdFeatureKey,
  VehicleControlsController,
  type VehicleControlsEvent,
} from './vehicleControlsController'

/** The tiles for engine lock, siren and service mode; nothing for trucks without such a device. */
export function ObdControlsSection() {
  const menus = useHolder(RelayStatusController)
  const controls = useHolder(VehicleControlsController)
  useHolderState(menus)
  const { kind } = useHolderState(controls)
  const menu = menus.menuSet?.obd_bottom_menu
  useEffect(() => {
    if (menu !== undefined && menu?.items.length !== 0) controls.add(featureUpdate(menu))
  }, [menu])
  useLiveConfirmation()
  useNoNetworkNotice()

  if (!menu?.items.length || kind === 'VehicleControlsInitial') return null
  const inService = controls.features.service.isOn
  return (
    <section className="border-b border-line px-8 py-12">
      <div className="grid grid-cols-4 gap-y-20">
        {menu.items.map(item => (
          <ObdControlTile key={item.key} item={item} />
        ))}
      </div>
      {inService && (
        <p className="regular12 mx-8 mt-12 rounded-6 bg-page px-12 py-8 text-dim">
          Note: ‘Stop engine’ & ‘Siren locate’ are disabled when Service mode is ON. Turn off
          service mode to access.
        </p>
      )}
    </section>
  )
}

function featureUpdate(menu: ObdBottomMenu | null): VehicleControlsEvent {
  const itemOf = (key: ObdFeatureKey) => menu?.items.find(item => item.key === key)
  const [engine, alarm, service] = [itemOf('engine'), itemOf('alarm'), itemOf('service')]
  return {
    kind: 'VehicleFeatureUpdate',
    statuses: {
      engine: engine?.status ?? 'off',
      alarm: alarm?.status ?? 'off',
      service: service?.status ?? 'off',
    },
    speedLimit: engine?.meta_data?.speed_limit ?? 30,
    durations: service?.meta_data?.duration_option_list ?? [],
  }
}

/** The truck's own word: it confirms commands, late ones too, and tells what others switched. */
function useLiveConfirmation() {
  const live = useHolder(LiveVehicleMapController)
  const menus = useHolder(RelayStatusController)
  const controls = useHolder(VehicleControlsController)
  const reloadedFor = useRef('')
  useHolderListener(live, ({ kind }) => {
    if (kind !== 'LiveLocationRefreshed' && kind !== 'LiveMapLoaded') return
    if (controls.state.kind === 'VehicleControlsInitial') return
    const { vehicleEngineLockOn, vehicleSirenOn, vehicleServiceOn } = live.currentLocation
    const told = { engine: vehicleEngineLockOn, alarm: vehicleSirenOn, service: vehicleServiceOn }
    const news = (['engine', 'alarm', 'service'] as const).filter(
      key => told[key] !== null && told[key] !== controls.features[key].isOn,
    )
    if (news.length === 0) return
    const statuses = Object.fromEntries(news.map(key => [key, told[key] ? 'on' : 'off'] as const))
    controls.add({ kind: 'VehicleFeatureUpdate', statuses })

    const menuWords = `${vehicleEngineLockOn} ${vehicleServiceOn}`
    if (news.every(key => key === 'alarm') || menuWords === reloadedFor.current) return
    reloadedFor.current = menuWords // once, as the menus may go on telling otherwise
    menus.add({ kind: 'LoadRelayStatus', showLoading: false })
  })
}

function useNoNetworkNotice() {
  const navigator = useNavigator()
  useHolderListener(useHolder(VehicleControlsController), state => {
    if (state.kind !== 'ObdCommandNoNetwork') return
    showNetworkIssueSheet(
      navigator,
      'No network',
      'We’re not able to turn ‘ON’ service mode right now. Vehicle could be in a no network zone. Please try again in some time.',
    )
    TrackingAnalytics.trackView('bottom_sheet', 'noinfo_view', {
      pairs: { feature_name: state.feature },
    })
  })
}
