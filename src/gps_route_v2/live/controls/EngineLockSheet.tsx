/*
 * Shows one sheet that moves through the steps of locking and unlocking. The lock state of the
 * controls holder picks the step, with a correction for a lock that happened while the sheet was
 * open, and a table supplies the step's title, text, button and event name. The buttons don't set
 * the step themselves: they send a wish to the controls holder, and the sheet follows its state.
 * The map holder gives the address, and the speed that is both shown and sent with a wish.
 */
import { CircleCheck, MapPin, Navigation } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { ObdStatusEnum } from '../../../core/enums'
import { useNavigator, usePage } from '../../../toolkit/navigator'
import { useHolder, useWatchedHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { Spinner } from '../../../widgets/Spinner'
import { TitleCaseText } from '../../titleCase'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { SpeedRow } from '../map/SpeedRow'
import { speedOf } from '../map/speed'
import { directionsToTruck } from '../menus/vehicleScreenLinks'
import { openShareLiveLocationSheet } from '../sharing/ShareLiveLocationSheet'
import { AnimationBand } from './AnimationBand'
import { VehicleControlsController } from './vehicleControlsController'

/** Locks or unlocks the engine, and follows a lock until the truck confirms it. */
export function EngineLockSheet() {
  const controls = useWatchedHolder(VehicleControlsController)
  const live = useWatchedHolder(LiveVehicleMapController)
  // The lock state 'unlock' means that the engine is locked and can be unlocked. This remembers
  // whether that was so when the sheet opened.
  const [wasLocked, setWasLocked] = useState(controls.lockState === 'unlock')
  // Once the state has left 'unlock', this stays false for as long as the sheet is open. React
  // allows setting state while drawing because the condition is false on the next pass, so it
  // can't loop.
  if (wasLocked && controls.lockState !== 'unlock') setWasLocked(false)
  // Tells two cases of 'unlock' apart. Opened on a locked engine, the sheet offers to unlock it.
  // Opened before the lock and followed up to it, the sheet shows 'locked' instead, with buttons
  // to find the truck and share its place.
  const state = controls.lockState === 'unlock' && !wasLocked ? 'locked' : controls.lockState
  const { event, title, text, button } = useSteps()[state]
  const { speed } = live.currentLocation
  return (
    <CloseableBottomSheet onClose={() => trackClick('close_btn', { feature_name: 'lock_engine' })}>
      <SeenStep key={event} event={event} />
      <AnimationBand isProtected={state === 'locked'} />
      <div className="flex flex-col items-center p-16 pb-24 text-center">
        <SpeedRow speed={speed} isSafe={speedOf(speed) <= controls.speedLimit} />
        <h2 className="medium-18 mt-16">{title}</h2>
        <div className="regular-16 mt-8 min-h-45">{text}</div>
        <div className="mt-24 min-h-48 w-full">{button}</div>
        {state === 'tryToLock' && (
          <p className="regular-14 flex items-center gap-8 text-grey">
            Lock engine request sent
            <CircleCheck size={20} className="fill-safe text-white" aria-hidden />
          </p>
        )}
      </div>
    </CloseableBottomSheet>
  )
}

/**
 * Text and button may be missing: 'locking' has a title alone.
 */
type Step = { event: string; title: string; text?: ReactNode; button?: ReactNode }

/**
 * Builds every step on each draw, though one is shown, so the texts and buttons fit the present
 * state of the controls. The `Record` makes a lock status without a step a type error.
 */
function useSteps(): Record<ObdStatusEnum, Step> {
  const page = usePage()
  const navigator = useNavigator()
  const controls = useHolder(VehicleControlsController)
  const live = useHolder(LiveVehicleMapController)
  const { command, isAccepted } = controls.features.engine
  // True from sending until the request is accepted. Meanwhile the lock button shows a spinner and
  // has no `onTap`, so a second tap can't send the wish again.
  const isSending = command.isPending && !isAccepted
  // Reads the speed from the holder at the moment of the tap, not from the last draw.
  const toggle = (on: boolean) => {
    controls.add({ kind: 'ToggleEngineLock', on, speed: speedOf(live.currentLocation.speed) })
  }
  const lock = () => {
    toggle(true)
    trackClick('confirm_lock_click')
  }
  // Closes the sheet without waiting for an answer, whereas `lock` leaves it open to follow the
  // steps.
  const unlock = () => {
    toggle(false)
    page.close()
    trackClick('confirm_unlock_click')
  }
  const findTruck = () => {
    void directionsToTruck(live)
    trackClick('findtruck_lock_click')
  }
  const share = () => {
    openShareLiveLocationSheet(navigator)
    trackClick('share_lock_click')
  }
  return {
    lock: {
      event: 'confirm_lock_view',
      title: 'Want to lock engine?',
      text: 'Locking the engine will alert the siren and kill the engine.',
      button: (
        <AppButton.command
          label="Lock engine"
          leading={isSending && <Spinner className="size-24" />}
          className="bg-alert"
          onTap={isSending ? undefined : lock}
        />
      ),
    },
    tryToLock: {
      event: 'high_speed_lock_view',
      title: 'Trying to lock engine...',
      text: `speed required to stop engine is ${controls.speedLimit}kmph`,
    },
    locking: { event: 'loader_lock_view', title: 'Locking engine...' },
    locked: {
      event: 'engine_locked_view',
      title: 'Your vehicle is Safe',
      text: (
        <TruckAddress>
          <span className="[word-spacing:8px]"> </span>
          <button type="button" className="text-brand underline" onClick={share}>
            Share location
          </button>
        </TruckAddress>
      ),
      button: (
        <AppButton.filled label="Find truck" leading={<Navigation size={24} />} onTap={findTruck} />
      ),
    },
    unlock: {
      event: 'confirm_unlock_view',
      title: 'Engine is locked',
      text: <TruckAddress />,
      button: <AppButton.command label="Unlock engine" className="bg-safe" onTap={unlock} />,
    },
  }
}

/**
 * Without a known address the text is empty, but the pin and the children still show.
 */
function TruckAddress({ children }: { children?: ReactNode }) {
  const { latLngDTO } = useHolder(LiveVehicleMapController).currentLocation
  return (
    <div className="flex gap-8 text-left">
      <MapPin size={20} className="mt-2 shrink-0 text-muted" aria-hidden />
      <p className="select-text">
        {TitleCaseText.toTitleCase(latLngDTO?.addr ?? '')}
        {children}
      </p>
    </div>
  )
}

/**
 * The sheet passes the event as the key too, so a new step mounts a new instance and its view is
 * reported. A redraw within the same step keeps the instance.
 */
function SeenStep({ event }: { event: string }) {
  useOpened(() => TrackingAnalytics.trackView('bottom_sheet', event))
  return null
}

const trackClick = (event: string, pairs?: Record<string, string>) =>
  TrackingAnalytics.trackClick('bottom_sheet', event, { pairs })
