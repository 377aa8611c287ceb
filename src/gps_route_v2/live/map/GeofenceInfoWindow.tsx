import { MapPin } from 'lucide-react'
import { BubblePointer } from './BubblePointer'

/** Names a geofence on the map. */
export function GeofenceInfoWindow({
  name,
  geofenceType,
}: {
  name?: string | null
  geofenceType?: string | null
}) {
  return (
    <div className="flex max-w-300 flex-col items-center text-white">
      <div className="flex items-center gap-8 rounded-12 bg-[#3a3a3a77] px-12 py-8">
        <MapPin size={16} className="shrink-0" aria-hidden />
        <span className="medium-14">{geofenceTitle(name, geofenceType)}</span>
      </div>
      <BubblePointer className="bg-[#3a3a3a77]" />
    </div>
  )
}

/** "Home: Yard 2" */
export const geofenceTitle = (name?: string | null, type?: string | null) =>
  type ? `${type}: ${name ?? ''}` : (name ?? '')
