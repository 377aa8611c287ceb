import { useEffect, useEffectEvent } from 'react'
import { isLocationOn } from '../../platform/bluetooth'
import { onForegroundChange } from '../../platform/foreground'
import { openSettings } from '../../platform/links'

/** Leads to the phone's setting of its location, and goes on once that is switched on. */
export function useLocationSwitch(goOn: () => void): () => void {
  const onForeground = useEffectEvent(async (inForeground: boolean) => {
    if (inForeground && (await isLocationOn())) goOn()
  })
  useEffect(() => onForegroundChange(inForeground => void onForeground(inForeground)), [])
  return async () => {
    if (await isLocationOn()) goOn()
    else await openSettings('location')
  }
}
