import { realText } from '../../../core/rest/kinds'
import { launchContext } from '../../launchContext'
import { useCurrentVehicle } from './driverDetailsController'

/** How far the truck drove today, and what is switched on in it. */
export function KmTodayRow() {
  const { disInKM, locDTO } = useCurrentVehicle()
  const { acState = null, ignState = null } = locDTO ?? {}
  return (
    <div className="regular-14 flex flex-wrap items-center gap-y-4">
      <span>{kmToday(disInKM)} Km Today</span>
      {acState !== null && (
        <>
          <StatusDivider />
          <Status label="AC" text={acState ? 'ON' : 'OFF'} />
        </>
      )}
      {ignState !== null && (
        <>
          <StatusDivider />
          <Status label="Ignition" text={ignState} />
        </>
      )}
    </div>
  )
}

/** What the host knew must do until the truck's own record has come. */
function kmToday(known: number | null): string {
  if (known !== null) return String(Math.trunc(known))
  const km = Number(launchContext().disInKM || Number.NaN)
  return Number.isFinite(km) ? realText(km) : '0'
}

function Status({ label, text }: { label: string; text: string }) {
  const isOn = text.toUpperCase() === 'ON'
  return (
    <span>
      {label} : <span className={isOn ? 'text-safe' : 'text-dim'}>{text}</span>
    </span>
  )
}

function StatusDivider() {
  return <span className="mx-8 h-14 w-1 bg-edge" />
}
