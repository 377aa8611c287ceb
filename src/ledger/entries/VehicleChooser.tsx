import { Search } from 'lucide-react'
import { useRef, useState } from 'react'
import { lateScreen } from '../../toolkit/lateScreen'
import { useNavigator } from '../../toolkit/navigator'
import { loads } from '../../toolkit/requestHolder'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { type LedgerVehicle, LedgerVehicleApi } from '../api/entries'
import { LedgerEvents, type LedgerScreen } from '../ledgerAnalytics'

const VehicleSearchScreen = lateScreen(
  async () => (await import('./VehicleSearchScreen')).VehicleSearchScreen,
)

/** So many stand side by side; the others are found by a search. */
const SHOWN = 5

export class VehicleListController extends loads(
  'VehicleList',
  (_: undefined, closed: AbortSignal) => LedgerVehicleApi.fetchVehicleList(closed),
) {}

type VehicleChooserProps = {
  title: string
  /** A list also offers all vehicles, which is the choice of none. */
  look: 'asBoxes' | 'asList'
  screen: LedgerScreen
  chosen: LedgerVehicle | null
  onChosen: (vehicle: LedgerVehicle | null) => void
}

export function VehicleChooser({ title, look, screen, chosen, onChosen }: VehicleChooserProps) {
  const navigator = useNavigator()
  const list = useOwn(() => new VehicleListController())
  const state = useHolderState(list)
  const [vehicles, setVehicles] = useState<LedgerVehicle[]>([])
  const row = useRef<HTMLDivElement>(null)
  const isList = look === 'asList'
  const load = () => list.send(undefined)
  useOpened(load)
  useHolderListener(list, next => {
    if (next.kind !== 'VehicleListLoaded') return
    const known = next.data.find(({ vehicle_no }) => vehicle_no === chosen?.vehicle_no) ?? chosen
    setVehicles((known ? withFirst(known, next.data) : next.data).slice(0, SHOWN))
    if (isList) onChosen(chosen)
  })

  async function search() {
    const found = await navigator.push<LedgerVehicle>({ view: <VehicleSearchScreen /> }).result
    if (!found) return
    setVehicles(vehicles => withFirst(found, vehicles.slice(0, SHOWN)))
    row.current?.scrollTo(0, 0)
    LedgerEvents.vehicleSearch(screen, found.vehicle_id)
    onChosen(found)
  }

  const Choice = isList ? VehicleChip : VehicleTile
  const choices = isList ? [null, ...vehicles] : vehicles
  return (
    <section aria-label={title}>
      <div className="flex min-h-24 items-center justify-between">
        <h2 className="medium-16">{title}</h2>
        {choices.length >= SHOWN && (
          <button
            type="button"
            className="medium-14 -my-10 flex min-h-44 items-center gap-4 text-brand"
            onClick={search}
          >
            <Search size={16} aria-hidden />
            Search
          </button>
        )}
      </div>
      {state.kind === 'VehicleListFailed' ? (
        <button type="button" className="medium-14 min-h-44 text-left text-brand" onClick={load}>
          Vehicles could not be loaded. Retry
        </button>
      ) : (
        <div
          ref={row}
          className={`no-scrollbar mt-8 flex gap-8 overflow-x-auto ${isList ? 'min-h-40' : 'min-h-64'}`}
        >
          {vehicles.length > 0 &&
            choices.map(vehicle => (
              <Choice
                key={vehicle?.vehicle_no ?? 'All Vehicles'}
                number={vehicle?.vehicle_no ?? 'All Vehicles'}
                isChosen={vehicle?.vehicle_no === chosen?.vehicle_no}
                onTap={() => onChosen(vehicle)}
              />
            ))}
        </div>
      )}
    </section>
  )
}

const withFirst = (first: LedgerVehicle, vehicles: LedgerVehicle[]) => [
  first,
  ...vehicles.filter(({ vehicle_no }) => vehicle_no !== first.vehicle_no),
]

type VehicleChoice = { number: string; isChosen: boolean; onTap: () => void }

const VehicleChip = ({ number, isChosen, onTap }: VehicleChoice) => (
  <button
    type="button"
    aria-pressed={isChosen}
    className="option-tile regular-14 shrink-0 px-12 text-brand aria-pressed:font-semibold"
    onClick={onTap}
  >
    {number}
  </button>
)

/** The last four characters are what a truck is called by. */
const VehicleTile = ({ number, isChosen, onTap }: VehicleChoice) => (
  <button
    type="button"
    aria-label={number}
    aria-pressed={isChosen}
    className="option-tile medium-12 w-68 shrink-0 px-4 text-brand aria-pressed:font-semibold"
    onClick={onTap}
  >
    <span className="block truncate text-ink">{number.slice(0, 6)}</span>
    <span className="block truncate text-[16px]">{number.slice(-4)}</span>
  </button>
)
