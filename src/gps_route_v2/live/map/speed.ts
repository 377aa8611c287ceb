import type { RelaySpeedEnum } from '../../../core/enums'

/** The relay stops a truck only below this speed. */
const SAFE_KMPH = 20

/** A speed in km/h as the services write it ("80.0"); 0 when it is no number. */
export const speedOf = (text: string | null): number => Number.parseFloat(text ?? '') || 0

export const relaySpeedVerdict = (speed: string | null): RelaySpeedEnum =>
  speedOf(speed) > SAFE_KMPH ? 'risk' : 'safe'

export const speedWithUnit = (speed: string | null) => `${speed ?? ''} kmph`
