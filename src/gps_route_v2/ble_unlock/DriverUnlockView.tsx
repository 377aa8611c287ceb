/*
 * Shows the unlock button with a countdown to the link's end, and sends the command when it is
 * pressed. A press checks the time again, then gives feedback by vibration and a turning ring and
 * hands the order to the shared BleUnlockController. The outcome isn't handled here: the parent
 * swaps this view on failure, and the reply travels through the controller's callback.
 */
import { ChevronsDown } from 'lucide-react'
import { useRef, useState } from 'react'
import { gpsContent } from '../../core/staticContent'
import { vibrate } from '../../platform/vibration'
import { useHolder } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { LottieAnimation } from '../../widgets/LottieAnimation'
import { SemicircleArcPainter } from '../../widgets/painters'
import { CountdownClock } from '../live/controls/CountdownClock'
import { BleUnlockController } from './bleUnlockController'
import type { DriverUnlockArgs } from './driverUnlockArgs'
import { driverUnlockEvents } from './unlockEvents'
import { unlockText } from './unlockTexts'

const FULL_TURN = 2 * Math.PI
/**
 * In radians, 210 degrees. The 150 degrees left open let the turning be seen, which a closed ring
 * would hide.
 */
const UNLOCKING_SWEEP = (7 * Math.PI) / 6

type DriverUnlockViewProps = {
  deviceAddress: string
  link: DriverUnlockArgs
  onExpired: () => void
}

/** One big button, as long as the link holds. */
export function DriverUnlockView({ deviceAddress, link, onExpired }: DriverUnlockViewProps) {
  const ble = useHolder(BleUnlockController)
  const ring = useRef<HTMLDivElement>(null)
  const [isPressed, setPressed] = useState(false)
  // Fixed at the first render, so that a press doesn't hand the clock a new start. With 90.5
  // seconds left it holds 90, shown as 1 minute and 30 seconds; an end already past gives 0.
  const [secondsLeft] = useState(() => Math.max(0, Math.floor(link.endTime - Date.now() / 1000)))
  useOpened(() => driverUnlockEvents.connected(link.endTime))

  const unlock = () => {
    // endTime is in seconds and Date.now() in milliseconds, hence the factor. The exact end counts
    // as expired, and later presses are checked as well.
    if (link.endTime * 1000 <= Date.now()) return onExpired()
    void vibrate(100)
    ring.current!.animate({ rotate: ['0deg', '360deg'] }, 1000)
    driverUnlockEvents.unlock(link.endTime)
    // The link brings the service, characteristic and command of the order. While a command is
    // under way, another press makes the controller repeat it instead of starting a second one.
    ble.add({ kind: 'BleWriteCommandRequested', deviceAddress, ...link })
    // Nothing sets this back. After a failed connection the parent removes this view, and a new
    // one starts unpressed. The countdown is merely hidden and stays mounted.
    setPressed(true)
  }
  return (
    <div className="relative h-full min-h-500 overflow-hidden bg-page">
      <div className="absolute inset-x-0 top-1/2 bottom-0 rounded-t-12 bg-white" />
      {!isPressed && (
        <div className="absolute inset-x-16 bottom-[calc(50%+136px)] flex flex-col items-center gap-8 text-center text-brand">
          <h1 className="medium-18">{unlockText('gps_vd_ubl_dr_unlock_cta_title')}</h1>
          <ChevronsDown size={24} aria-hidden />
        </div>
      )}
      <div className="absolute top-1/2 left-1/2 size-202 -translate-1/2">
        <div ref={ring} className="absolute inset-0">
          <SemicircleArcPainter sweepAngle={isPressed ? UNLOCKING_SWEEP : FULL_TURN} />
        </div>
        <button
          type="button"
          className="app-button-command medium-20 absolute inset-0 flex flex-col items-center justify-center rounded-full bg-brand px-24 text-center whitespace-pre-line text-white"
          onClick={unlock}
        >
          {isPressed ? (
            unlockText('gps_vd_ubl_dr_unlocking')
          ) : (
            <>
              <LottieAnimation address={gpsContent('doc/gps_lock_2.json')} height={80} />
              {unlockText('gps_vd_ubl_dr_unlock_cta_text')}
            </>
          )}
        </button>
      </div>
      <div hidden={isPressed} className="absolute inset-x-0 bottom-60">
        <div className="flex justify-center">
          <CountdownClock
            minutes={Math.floor(secondsLeft / 60)}
            seconds={secondsLeft % 60}
            finishedText={unlockText('gps_vd_ubl_op_expired', { otherwise: 'वैधता समाप्त' })}
            onFinished={onExpired}
          />
        </div>
      </div>
    </div>
  )
}
