import type { ReactNode } from 'react'
import { realText } from '../../../core/rest/kinds'
import { launchContext } from '../../launchContext'
import { useCurrentVehicle } from './driverDetailsController'

/** How far the truck drove today, and what is switched on in it. */
export function KmTodayRow() {
  const { disInKM, locDTO } = useCurrentVehicle()
  const { acState = null, ignState = null } = locDTO ?? {}
  return (
    <div className="regular-14 overflow-hidden">
      <div className="-ml-17 flex flex-wrap gap-y-4">
        <Status>{kmToday(disInKM)} Km Today</Status>
        {acState !== null && <SwitchStatus label="AC" text={acState ? 'ON' : 'OFF'} />}
        {ignState !== null && <SwitchStatus label="Ignition" text={ignState} />}
      </div>
    </div>
  )
}

/** What the host knew must do until the truck's own record has come. */
function kmToday(known: number | null): string {
  if (known !== null) return String(Math.trunc(known))
  const km = Number(launchContext().disInKM || Number.NaN)
  return Number.isFinite(km) ? realText(km) : '0'
}

function SwitchStatus({ label, text }: { label: string; text: string }) {
  const isOn = text.toUpperCase() === 'ON'
  return (
    <Status>
      {label} : <span className={isOn ? 'text-safe' : 'text-dim'}>{text}</span>
    </Status>
  )
}

/** The line before it shows only between two of them: at the start of a row it is cut off. */
function Status({ children }: { children: ReactNode }) {
  return (
    <span className="flex items-center">
      <span className="mx-8 h-14 w-1 bg-edge" />
      <span>{children}</span>
    </span>
  )
}
