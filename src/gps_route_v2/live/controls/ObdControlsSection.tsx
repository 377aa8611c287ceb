import { useEffect, useRef } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import {
  useHolder,
  useHolderListener,
  useHolderState,
  useWatchedHolder,
} from '../../../toolkit/scope'
import type { CurrentLocation } from '../../api/currentLocation'
import type { ObdBottomMenu } from '../../api/vehicleMenus'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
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
  const menus = useWatchedHolder(RelayStatusController)
  const controls = useHolder(VehicleControlsController)
  const live = useHolder(LiveVehicleMapController)
  const { kind } = useHolderState(controls)
  const menu = menus.menuSet?.obd_bottom_menu
  // biome-ignore lint/correctness/useExhaustiveDependencies: new menus bring news, a new position does not
  useEffect(() => {
    if (menu !== undefined && menu?.items.length !== 0)
      controls.add(featureUpdate(menu, live.currentLocation))
  }, [menu])
  useLiveConfirmation()
  useNoNetworkNotice()

  if (!menu?.items.length || kind === 'VehicleControlsInitial') return null
  const inService = controls.features.service.isOn
  return (
    <section className="border-b border-line px-8 py-12">
      <div className="grid grid-cols-4 gap-y-20">
        {menu.items.map(
          ({ key, text }) =>
            key !== 'none' && <ObdControlTile key={key} feature={key} text={text ?? ''} />,
        )}
      </div>
      {inService && (
        <p className="regular-12 mx-8 mt-12 rounded-6 bg-page px-12 py-8 text-dim">
          Note: ‘Stop engine’ & ‘Siren locate’ are disabled when Service mode is ON. Turn off
          service mode to access.
        </p>
      )}
    </section>
  )
}

/** The menus may lag behind the truck's own word, which stands where they differ. */
function featureUpdate(menu: ObdBottomMenu | null, now: CurrentLocation): VehicleControlsEvent {
  const itemOf = (key: ObdFeatureKey) => menu?.items.find(item => item.key === key)
  const statuses = liveFlags.map(({ key, flag }) => {
    const status = itemOf(key)?.status ?? 'off'
    const isOn = now[flag] ?? status !== 'off'
    return [key, isOn === (status !== 'off') ? status : onOrOff(isOn)] as const
  })
  return {
    kind: 'VehicleFeatureUpdate',
    statuses: Object.fromEntries(statuses),
    speedLimit: itemOf('engine')?.meta_data?.speed_limit ?? 30,
    durations: itemOf('service')?.meta_data?.duration_option_list ?? [],
  }
}

/** The truck's own word: it confirms commands, late ones too, and tells what others switched. */
function useLiveConfirmation() {
  const live = useHolder(LiveVehicleMapController)
  const menus = useHolder(RelayStatusController)
  const controls = useHolder(VehicleControlsController)
  const heard = useRef<CurrentLocation>(undefined)
  useHolderListener(live, () => {
    const [before, now] = [heard.current, live.currentLocation]
    if (now === before || controls.state.kind === 'VehicleControlsInitial') return
    heard.current = now
    const news = liveFlags.filter(
      ({ key, flag }) => now[flag] !== null && now[flag] !== controls.features[key].isOn,
    )
    if (news.length === 0) return
    const statuses = news.map(({ key, flag }) => [key, onOrOff(now[flag])] as const)
    controls.add({ kind: 'VehicleFeatureUpdate', statuses: Object.fromEntries(statuses) })
    // Only for a change, and the siren changes nothing else in them.
    if (news.some(({ key, flag }) => key !== 'alarm' && before?.[flag] !== now[flag]))
      menus.add({ kind: 'LoadRelayStatus', showLoading: false })
  })
}

const liveFlags = [
  { key: 'engine', flag: 'vehicleEngineLockOn' },
  { key: 'alarm', flag: 'vehicleSirenOn' },
  { key: 'service', flag: 'vehicleServiceOn' },
] as const

const onOrOff = (isOn: boolean | null) => (isOn ? 'on' : 'off')

function useNoNetworkNotice() {
  const navigator = useNavigator()
  useHolderListener(useHolder(VehicleControlsController), state => {
    if (state.kind !== 'ObdCommandNoNetwork') return
    showNetworkIssueSheet(
      navigator,
      'No network',
      `We’re not able to ${state.order} right now. Vehicle could be in a no network zone. Please try again in some time.`,
    )
    TrackingAnalytics.trackView('bottom_sheet', 'noinfo_view', {
      pairs: { feature_name: state.feature },
    })
  })
}
