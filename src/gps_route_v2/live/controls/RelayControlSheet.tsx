import { MapPin } from 'lucide-react'
import type { RelayStatusEnum } from '../../../core/enums'
import type { PageOpener } from '../../../toolkit/navigator'
import { useHolder, useHolderState, useWatchedHolder } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { Spinner } from '../../../widgets/Spinner'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { TitleCaseText } from '../../titleCase'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { SpeedRow } from '../map/SpeedRow'
import { relaySpeedVerdict } from '../map/speed'
import { AnimationBand } from './AnimationBand'
import { RelayControlController } from './relayControlController'

/** Opens over the live screen. */
export function openRelaySheet(navigator: PageOpener): void {
  showTransparentBottomSheet(navigator, <RelayControlSheet />)
}

/** Stops the truck, or lets it start again. */
function RelayControlSheet() {
  const control = useHolder(RelayControlController)
  const live = useWatchedHolder(LiveVehicleMapController)
  const { kind } = useHolderState(control)
  const { speed, latLngDTO } = live.currentLocation
  const isSafe = speed !== null && relaySpeedVerdict(speed) === 'safe'
  const relayStatus = control.relayStatus! // known since the menus showed the tile that opens this
  const { title, text, order } = steps[relayStatus]
  const isOn = relayStatus === 'on'

  return (
    <CloseableBottomSheet>
      <AnimationBand isProtected={isOn} />
      <div className="flex flex-col items-center p-16 pb-24 text-center">
        <SpeedRow speed={speed} isSafe={isSafe} />
        <h2 className="medium-18 mt-16">{title}</h2>
        {isOn && isSafe ? (
          <p className="regular-16 mt-8 flex gap-8 text-left select-text">
            <MapPin size={20} className="mt-2 shrink-0 text-muted" aria-hidden />
            {TitleCaseText.toTitleCase(latLngDTO?.addr ?? '')}
          </p>
        ) : (
          <p className="regular-16 mt-8">{text}</p>
        )}
        <div className="mt-24 min-h-48 w-full">
          {order && (
            <AppButton.command
              label={order.label}
              className={isOn ? '' : 'bg-alert'}
              onTap={() => control.add({ kind: 'SendRelayCommand', status: order.status })}
            />
          )}
          {kind === 'RelayCommandSending' && <Spinner className="mx-auto size-36 text-brand" />}
        </div>
      </div>
    </CloseableBottomSheet>
  )
}

type Step = {
  title: string
  text: string
  order?: { label: string; status: 'activating' | 'deactivating' }
}

const warning =
  'By clicking Turn ON Relay, your vehicle will be stopped if speed is less than 20km/h'

const steps: Record<RelayStatusEnum, Step> = {
  activating: {
    title: 'Turning on relay...',
    text: 'Relay is getting Turned ON, you can close the screen now',
  },
  deactivating: {
    title: 'Turning off relay...',
    text: 'Relay is getting Turned OFF, you can close the screen now',
  },
  off: {
    title: 'Want to Turn ON Relay?',
    text: warning,
    order: { label: 'Turn ON Relay', status: 'activating' },
  },
  on: {
    title: 'Relay is Turned ON',
    text: warning,
    order: { label: 'Turn OFF Relay', status: 'deactivating' },
  },
}
