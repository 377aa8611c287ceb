import { MapPin } from 'lucide-react'
import { BubblePointer } from './BubblePointer'
import { mapBubble } from './mapBubble'

/** Names a geofence on the map. */
export function GeofenceInfoWindow({
  name,
  geofenceType,
}: {
  name?: string | null
  geofenceType?: string | null
}) {
  return (
    <div className="flex max-w-300 flex-col items-center">
      <div className={`flex items-center gap-8 rounded-12 px-12 py-8 ${mapBubble}`}>
        <MapPin size={16} className="shrink-0" aria-hidden />
        <span className="medium-14">{geofenceTitle(name, geofenceType)}</span>
      </div>
      <BubblePointer className={mapBubble} />
    </div>
  )
}

/** "Home: Yard 2" */
export const geofenceTitle = (name?: string | null, type?: string | null) =>
  type ? `${type}: ${name ?? ''}` : (name ?? '')
