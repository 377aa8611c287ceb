import { ChevronRight, MapPin, X } from 'lucide-react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import type { RecommendedLocation } from '../../api/currentLocation'
import { ScreenMemory } from '../../screenMemory'
import { TitleCaseText } from '../../titleCase'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { BubblePointer } from './BubblePointer'
import { EntryExitAlertButton } from './EntryExitAlertButton'
import { geofenceTitle } from './GeofenceInfoWindow'
import type { Geofence } from './liveMapObjects'
import { mapBubble } from './mapBubble'
import { SpeedBadge } from './SpeedBadge'

/**
 * Stands over the truck: how fast it is and where. The owner may shorten it; that choice is kept.
 * It is a layer of its own, or the browser would paint it at every step of a glide.
 * Its address has what room is left by the `--others` in it, in whole lines: the browser cuts off fractions of
 * a pixel, so that one line needs a little more than its height.
 */
export function VehicleInfoWindow({
  address,
  speed,
  state,
  city,
  recommendation,
  geofence,
}: {
  address: string
  speed: string
  state: string
  city: string
  /** A place that the owner may want alerts for. */
  recommendation?: RecommendedLocation
  /** Where the truck stands: its name says more than an address. */
  geofence?: Geofence
}) {
  const memory = useHolder(ScreenMemory)
  const { infoWindowExpanded } = useHolderState(memory)
  const expanded = infoWindowExpanded || recommendation !== undefined

  const choose = (expand: boolean) => {
    memory.add({ infoWindowExpanded: expand })
    TrackingAnalytics.trackClick('map_view', expand ? 'max_infobar_btn' : 'min_infobar_btn')
  }

  const area = [city, state].filter(Boolean).join()
  if (geofence || !(address || area || recommendation)) {
    return (
      <div className="flex max-w-252 flex-col items-center">
        <div className={`flex items-center gap-8 rounded-8 p-8 ${mapBubble}`}>
          <SpeedBadge speed={speed} />
          {geofence && (
            <>
              <MapPin size={16} className="shrink-0" aria-hidden />
              <span className="medium-14 wrap-anywhere">
                {geofenceTitle(geofence.name, geofence.type)}
              </span>
            </>
          )}
        </div>
        <BubblePointer className={mapBubble} />
      </div>
    )
  }
  return (
    <div className="relative flex w-252 max-w-full flex-col items-center">
      <div
        className={`w-full rounded-8 ${mapBubble} ${recommendation ? '[--others:83px]' : '[--others:34px]'} ${expanded ? 'p-12' : 'bg-linear-to-r from-[#3a3a3a77] to-black p-6'}`}
      >
        {expanded ? (
          <div className="flex items-center gap-8">
            <SpeedBadge speed={speed} />
            <p className="medium-14 line-clamp-[max(1,round(down,(var(--room)-var(--others))/1lh))] max-h-[calc(max(1lh,round(down,var(--room)-var(--others),1lh))+1px)] grow">
              {TitleCaseText.toTitleCase(address || area)}
            </p>
          </div>
        ) : (
          <AppButton className="w-full" aria-label="Show the address" onTap={() => choose(true)}>
            <SpeedBadge speed={speed} />
            <span className="medium-14 grow truncate text-left">
              {TitleCaseText.toTitleCase(area || address)}
            </span>
            <ChevronRight size={24} className="shrink-0" />
          </AppButton>
        )}
        {recommendation && (
          // Seen only where a line of the address has room as well.
          <div className="medium-14 max-h-[calc((var(--room)-var(--others)-1lh)*99)] overflow-hidden">
            <hr className="my-8 border-line/50" />
            <EntryExitAlertButton location={recommendation} />
          </div>
        )}
      </div>
      <BubblePointer className={mapBubble} />
      {expanded && !recommendation && (
        <AppButton.smallIcon
          label="Show less"
          className="absolute! -top-8 right-0 size-20 rounded-full bg-dim text-white"
          onTap={() => choose(false)}
        >
          <X size={14} />
        </AppButton.smallIcon>
      )}
    </div>
  )
}
