import { Clock, MapPin } from 'lucide-react'
import { useReducer } from 'react'
import { read } from '../../../core/rest/kinds'
import { type ItineraryEntry, ItineraryGeofence } from '../../api/itinerary'
import { TitleCaseText } from '../../titleCase'
import { BubblePointer } from './BubblePointer'
import { EntryExitAlertButton } from './EntryExitAlertButton'
import { geofenceTitle } from './GeofenceInfoWindow'

/**
 * Stands over a stoppage: how long the truck stood, and where. The place can become a geofence.
 * Where the map has little room, `--air` between its lines goes first, then lines of the address.
 */
export function StopGeofenceCard({
  entry,
  index,
  onGeofenceAdded,
}: {
  /** Gets the geofence that is saved from here. */
  entry: ItineraryEntry
  index: number
  onGeofenceAdded?: (entry: ItineraryEntry, index: number) => void
}) {
  const [, redraw] = useReducer((drawn: number) => drawn + 1, 0)
  const fence = entry.geoFenceResponse
  return (
    <div className="flex w-300 max-w-full flex-col items-center text-white">
      <div className="pointer-events-auto flex w-full flex-col gap-(--air) rounded-12 bg-black/55 p-[calc(6px+var(--air)*1.25)] backdrop-blur-[3px] [--air:clamp(0px,(var(--room)-6.9lh)*99,8px)]">
        <p className="medium-14 flex items-center gap-5">
          <Clock size={16} aria-hidden />
          {stopDuration(entry.totalTime ?? 0)}
        </p>
        <p className="regular-14">
          {entry.fromDisplayTime} - {entry.toDisplayTime}
        </p>
        <p className="regular-14 flex items-center gap-8 text-white/80">
          {fence && <MapPin size={16} className="shrink-0 text-white" aria-hidden />}
          <span className="line-clamp-[max(1,round(down,(var(--room)-2lh-45px-var(--air)*6.5)/1lh))]">
            {fence
              ? geofenceTitle(fence.name, fence.type)
              : TitleCaseText.toTitleCase(entry.toLocName ?? '')}
          </span>
        </p>
        {!fence && (
          <>
            <hr className="border-line" />
            <EntryExitAlertButton
              location={{ lat: entry.fromLat, lng: entry.fromLng, addr: entry.fromLocName }}
              onSaved={({ name, type, radius }) => {
                entry.geoFenceResponse = read(ItineraryGeofence, { name, type, radius })
                onGeofenceAdded?.(entry, index)
                redraw()
              }}
            />
          </>
        )}
      </div>
      <BubblePointer className="bg-black/50" />
    </div>
  )
}

/** "1 hr:2 mins" */
export function stopDuration(seconds: number): string {
  const minutes = Math.floor(seconds / 60)
  const hours = Math.floor(minutes / 60)
  return `${hours > 0 ? `${hours} hr:` : ''}${minutes % 60} mins`
}
