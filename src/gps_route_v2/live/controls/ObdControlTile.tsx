import type { ReactNode } from 'react'
import { gpsContent } from '../../../core/staticContent'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder, useWatchedHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { LottieAnimation } from '../../../widgets/LottieAnimation'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import type { CurrentLocation } from '../../api/currentLocation'
import { MacAddress } from '../../ble_unlock/macAddress'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { CountdownRing } from './CountdownRing'
import { EngineLockSheet } from './EngineLockSheet'
import { EngineUnlockingSheet } from './EngineUnlockingSheet'
import { FeatureDisabledSheet } from './FeatureDisabledSheet'
import { ServiceModeSheet } from './ServiceModeSheet'
import { VehicleNoInfoSheet } from './VehicleNoInfoSheet'
import { type ObdFeatureKey, VehicleControlsController } from './vehicleControlsController'

type Features = VehicleControlsController['features']

/** One function of the truck's device: how it stands, and a tap to change it. */
export function ObdControlTile({ feature, text }: { feature: ObdFeatureKey; text: string }) {
  const controls = useWatchedHolder(VehicleControlsController)
  const { features } = controls
  const tap = useTileTap()[feature]
  useOpened(() => trackTileView(feature, features))

  const inService = features.service.isOn
  const isDisabled = inService && feature !== 'service'
  const { status, command, isOn } = features[feature]
  const isCommand = feature === 'alarm' && !inService // the others lead to a sheet that asks
  return (
    <AppButton
      key={isCommand ? `${isOn}` : feature}
      className={`medium-12 flex-col justify-start gap-8 ${isDisabled ? 'text-faint' : 'text-ink'} ${isCommand ? 'app-button-command' : ''}`}
      onTap={tap}
    >
      <span className="relative flex size-40 items-center justify-center">
        <RemoteImage
          address={gpsContent(`img/${pictureOf(feature, features)}.png`)}
          alt=""
          width={40}
          height={40}
        />
        {feature === 'alarm' && status === 'on' && !isDisabled && (
          <span className="pointer-events-none absolute">
            <LottieAnimation address={gpsContent('doc/SIREN_2.json')} width={100} height={100} />
          </span>
        )}
        {command.isPending && (
          <span className="absolute size-52">
            <CountdownRing command={command} />
          </span>
        )}
      </span>
      <span className="relative w-full wrap-anywhere">{captionOf(feature, text, features)}</span>
    </AppButton>
  )
}

function pictureOf(feature: ObdFeatureKey, { engine, service }: Features): string {
  if (feature === 'service') return 'gps_service'
  if (feature === 'alarm') return service.isOn ? 'gps_siren_grey' : 'gps_siren'
  if (service.isOn) return 'gps_lock_grey'
  return engine.isOn ? 'gps_unlock' : 'gps_lock'
}

function captionOf(feature: ObdFeatureKey, text: string, features: Features): ReactNode {
  const { known, isOn, status } = features[feature]
  if (feature === 'engine') {
    if (known === 'turningOFF') return 'Unlocking...'
    return isOn ? 'Unlock engine' : 'Lock engine'
  }
  const isSilenced = feature === 'alarm' && status === 'on' && features.service.isOn
  if (!isOn || isSilenced) return text
  return (
    <>
      {text} is <strong className="bold-14">ON</strong>
    </>
  )
}

function useTileTap(): Record<ObdFeatureKey, () => void> {
  const navigator = useNavigator()
  const controls = useHolder(VehicleControlsController)
  const live = useHolder(LiveVehicleMapController)
  const { features } = controls
  const turnsSirenOn = !features.alarm.isOn // as the tile says; at the tap it may be otherwise
  const show = (sheet: ReactNode) => void showTransparentBottomSheet(navigator, sheet)
  const track = (event: string, pairs = {}) =>
    TrackingAnalytics.trackClick('view_more_menu', event, {
      vehicleId: null,
      pairs: { ...wordsOf(features), ...pairs },
    })

  return {
    engine() {
      const sheet = engineSheet(features, live.currentLocation)
      if (sheet) show(sheet)
      if (features.engine.known === 'turningOFF' && !features.service.isOn) return
      const ble_flag = live.currentLocation.isBle ? 1 : 0
      track('lock_engine_click', { ble_flag, ...engineSigns(features) })
    },
    alarm() {
      if (features.service.isOn) show(<FeatureDisabledSheet feature="alarm" />)
      else if (!features.alarm.command.isPending)
        controls.add({ kind: 'ToggleSiren', on: turnsSirenOn })
      track('siren_click')
    },
    service() {
      show(
        features.service.isOn ? <FeatureDisabledSheet feature="service" /> : <ServiceModeSheet />,
      )
      track('service_mode_click')
    },
  }
}

/** None while a command is under way. */
function engineSheet({ engine, service }: Features, { isBle, macId }: CurrentLocation) {
  const address = macId ? MacAddress.withColons(macId) : ''
  if (service.isOn) return <FeatureDisabledSheet feature="engine" />
  if (engine.known === 'turningOFF') return <EngineUnlockingSheet deviceAddress={address} />
  if (engine.command.isPending) return null
  if (engine.isOn && isBle && address) return <VehicleNoInfoSheet deviceAddress={address} />
  return <EngineLockSheet />
}

function trackTileView(feature: ObdFeatureKey, features: Features) {
  const words = wordsOf(features)
  const track = (event: string, details: object) =>
    TrackingAnalytics.trackView('view_more_menu', event, details)
  if (feature === 'service') track('service_mode_view', { pairs: { value: words.service_mode } })
  else if (feature === 'alarm') track('siren_view', { pairs: { value: words.siren } })
  else
    track('lock_engine_view', {
      vehicleId: null,
      pairs: { ...engineSigns(features), value: words.lock_engine },
    })
}

const wordsOf = ({ engine, alarm, service }: Features) => ({
  siren: wordOf(alarm),
  lock_engine: wordOf(engine),
  service_mode: wordOf(service),
})
const wordOf = ({ known }: Features[ObdFeatureKey]) => (known === 'on' ? 'ON' : 'OFF')
const engineSigns = ({ engine }: Features) => ({
  unlocking: engine.known === 'turningOFF' ? 1 : 0,
  icon_lock: engine.known === 'on' ? 0 : 1,
})
