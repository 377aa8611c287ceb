import { BellRing, CircleParking, MapPin, Truck, WifiOff } from 'lucide-react'
import { memo, type RefObject, useRef } from 'react'
import { read } from '../../core/rest/kinds'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { showCoachMarks } from '../../widgets/coachMarks'
import { useWhileInSight } from '../../widgets/useWhileInSight'
import { type ItineraryEntry, ItineraryGeofence } from '../api/itinerary'
import { launchContext } from '../launchContext'
import { stopDuration } from '../live/map/StopGeofenceCard'
import { useTrackingRoutes } from '../routes'
import { TitleCaseText } from '../titleCase'
import { historyEvents } from './historyEvents'
import { isStoppage } from './historyMapObjects'
import { VehicleHistoryController } from './vehicleHistoryController'

const HINT_MS = 500

export type HistoryStopCardProps = {
  entry: ItineraryEntry
  /** The owner has been told what he can do with a stop. */
  hintShown: boolean
  onHint: (shown: true) => void
}

/** A stop, a drive or a silence of the truck. The place of a stop can be saved. */
export const HistoryStopCard = memo(function HistoryStopCard({
  entry,
  hintShown,
  onHint,
}: HistoryStopCardProps) {
  const card = useRef<HTMLLIElement>(null)
  const action = useRef<HTMLDivElement>(null)
  const { Icon, text, colour } = looks.get(entry.mode) ?? silent
  const fence = entry.geoFenceResponse
  const canHint = launchContext().isFirstTime && !hintShown && isStoppage(entry) && !fence
  return (
    <li ref={card}>
      {canHint && <SavingHint card={card} action={action} onHint={onHint} />}
      <div className="flex min-h-44 items-center gap-8">
        <span
          className={`flex size-30 shrink-0 items-center justify-center rounded-full text-white ${colour.fill}`}
        >
          <Icon size={18} aria-hidden />
        </span>
        <span className={`medium-16 ${colour.text}`}>{text}</span>
        <span className="regular-12 shrink-0 rounded-6 border-2 border-[#f5f5f5] px-6 py-2 text-dim">
          {stopDuration(entry.totalTime ?? 0)}
        </span>
        {isStoppage(entry) && (
          <div ref={action} className="ml-auto">
            <SavePlace entry={entry} />
          </div>
        )}
      </div>
      <div className="ml-14 border-l border-dashed border-[#e0e0e0] pb-24 pl-23">
        {fence && (
          <p className="medium-14 flex items-center gap-4 pr-40">
            <MapPin size={16} className="shrink-0 text-brand" aria-hidden />
            <span className="truncate">{fence.name}</span>
          </p>
        )}
        <p className="regular-14 select-text">{whereabouts(entry)}</p>
        <p className="regular-14 text-muted">
          {entry.fromDisplayTime} - {entry.toDisplayTime}
        </p>
      </div>
    </li>
  )
})

const stopped = {
  Icon: CircleParking,
  text: 'Stopped',
  colour: { text: 'text-danger', fill: 'bg-danger' },
}
const running = {
  Icon: Truck,
  text: 'Running',
  colour: { text: 'text-success', fill: 'bg-[#4caf50]' },
}
const silent = { Icon: WifiOff, text: 'No Info', colour: { text: 'text-dim', fill: 'bg-faint' } }
const looks = new Map<string | null, typeof stopped>([
  ['STOPPAGE', stopped],
  ['DRIVING', running],
  ['RUNNING', running],
])

function whereabouts({ mode, fromLocName, totalDistance }: ItineraryEntry): string {
  if (mode === 'STOPPAGE' || mode === 'NO_INFO') return TitleCaseText.toTitleCase(fromLocName ?? '')
  return `Covered ${((totalDistance ?? 0) / 1000).toFixed(1)} KMS`
}

function SavePlace({ entry }: { entry: ItineraryEntry }) {
  const history = useHolder(VehicleHistoryController)
  const { open } = useTrackingRoutes()
  const { isBtnText: isAlert } = launchContext()
  if (entry.geoFenceResponse) {
    return (
      <AppButton
        className="medium-12 min-h-44 gap-4 text-success"
        onTap={() => historyEvents.savedPlaceTapped(isAlert)}
      >
        <BellRing size={14} aria-hidden />
        {isAlert ? 'Alert ON' : 'Saved'}
      </AppButton>
    )
  }
  return (
    <AppButton
      label={isAlert ? 'Set entry/exit alert' : 'Save location'}
      className="medium-12 min-h-44 text-brand"
      onTap={() => {
        historyEvents.savingPlace(isAlert)
        open('geofencemapscreen', {
          mode: 'asEdit',
          requestKind: 'createPost',
          address: entry.fromLocName ?? '',
          fenceName: '',
          radius: 500,
          latitude: entry.fromLat,
          longitude: entry.fromLng,
          onNameSaved: name =>
            history.add({ kind: 'PlaceSaved', entry, geofence: read(ItineraryGeofence, { name }) }),
        })
      }}
    />
  )
}

/** Once a whole stop has been in sight for a moment, the owner learns that he can save its place. */
function SavingHint({
  card,
  action,
  onHint,
}: {
  card: RefObject<HTMLElement | null>
  action: RefObject<HTMLElement | null>
  onHint: HistoryStopCardProps['onHint']
}) {
  const navigator = useNavigator()
  useWhileInSight(card, 0.95, () => {
    const showing = setTimeout(() => {
      const { x, y, width, height } = action.current!.getBoundingClientRect()
      const onTop = document.elementFromPoint(x + width / 2, y + height / 2)
      if (!action.current!.contains(onTop)) return // the list's tabs lie over it
      onHint(true)
      const bubble = 'Save this place as a geofence to \nget entry/ exit alerts!'
      void showCoachMarks(navigator, [{ target: action, bubble }])
    }, HINT_MS)
    return () => clearTimeout(showing)
  })
  return null
}
