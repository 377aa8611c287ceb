import { realText } from '../../../core/rest/kinds'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { launchContext } from '../../launchContext'
import { DriverDetailsController } from './driverDetailsController'

/** How far the truck drove today, and what is switched on in it. */
export function KmTodayRow() {
  useHolderState(useHolder(DriverDetailsController))
  const { locDTO } = launchContext().currentVehicle
  const { acState = null, ignState = null } = locDTO ?? {}
  return (
    <div className="regular-14 flex flex-wrap items-center gap-y-4">
      <span>{kmToday()} Km Today</span>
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

function kmToday(): string {
  const { currentVehicle, disInKM } = launchContext()
  if (currentVehicle.disInKM !== null) return String(Math.trunc(currentVehicle.disInKM))
  const km = Number(disInKM || Number.NaN)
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
