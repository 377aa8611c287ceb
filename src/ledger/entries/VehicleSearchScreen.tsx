import { useState } from 'react'
import { usePage } from '../../toolkit/navigator'
import { loads } from '../../toolkit/requestHolder'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { SearchField } from '../../widgets/SearchField'
import { type LedgerVehicle, LedgerVehicleApi } from '../api/entries'

/** Without a text it finds all vehicles. */
class VehicleSearchController extends loads(
  'VehicleSearch',
  (typed: string, closed: AbortSignal) =>
    typed
      ? LedgerVehicleApi.searchVehicles(typed, closed)
      : LedgerVehicleApi.fetchVehicleList(closed),
) {}

/** Closes with the vehicle that the owner picks. */
export function VehicleSearchScreen() {
  const page = usePage<LedgerVehicle>()
  const vehicles = useOwn(() => new VehicleSearchController())
  const state = useHolderState(vehicles)
  const [text, setText] = useState('')
  const search = (typed: string) => vehicles.send(typed)
  useOpened(() => search(''))
  return (
    <PageFrame
      appBar={
        <>
          <AppBar title="Select Vehicle" />
          <SearchField
            aria-label="Vehicle number"
            placeholder="Vehicle number"
            autoCapitalize="characters"
            minLength={3}
            value={text}
            rule={text => text.replaceAll(' ', '')}
            className="mx-16 min-h-48"
            onChanged={setText}
            onSearch={search}
          />
        </>
      }
    >
      {state.kind === 'VehicleSearchFailed' && (
        <LoadView failure={state.error} onRetry={() => search(text.length < 3 ? '' : text)} />
      )}
      {state.kind === 'VehicleSearchLoading' && <LoadView />}
      {state.kind === 'VehicleSearchLoaded' && state.data.length === 0 && (
        <p role="status" className="medium-16 p-24 text-center">
          No vehicle found
        </p>
      )}
      {state.kind === 'VehicleSearchLoaded' && (
        <ul className="divide-y divide-line px-16">
          {state.data.map(vehicle => (
            <li key={vehicle.vehicle_no}>
              <button
                type="button"
                className="regular-16 min-h-52 w-full text-left"
                onClick={() => page.close(vehicle)}
              >
                {vehicle.vehicle_no?.slice(0, -4)} <b>{vehicle.vehicle_no?.slice(-4)}</b>
              </button>
            </li>
          ))}
        </ul>
      )}
    </PageFrame>
  )
}
