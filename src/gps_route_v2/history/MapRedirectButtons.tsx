import { MapPinned, Navigation } from 'lucide-react'
import { type LinkOutcome, openNavigation, openPlace } from '../../platform/links'
import type { LatLng } from '../../platform/map/mapObjects'
import { AppButton } from '../../widgets/AppButton'
import { ToastService } from '../../widgets/toastService'
import { TrackingAnalytics } from '../trackingAnalytics'
import type { TrackScreen } from './historyEvents'

/** Pixels that they take in the lower left corner of the map. */
export const REDIRECT_CORNER = { width: 112, height: 52 }

/** Hand a place that the owner has tapped to the phone's map app. They lie in the map's free area. */
export function MapRedirectButtons({ place, screen }: { place: LatLng; screen: TrackScreen }) {
  const button = (
    label: string,
    icon: React.ReactNode,
    event: string,
    open: (place: LatLng) => Promise<LinkOutcome>,
  ) => (
    <AppButton.smallIcon
      label={label}
      className="floating pointer-events-auto size-40 rounded-full text-brand"
      onTap={async () => {
        TrackingAnalytics.trackClick('map_view', event, { screen })
        if ((await open(place)) !== 'opened') ToastService.show('An error occurred')
      }}
    >
      {icon}
    </AppButton.smallIcon>
  )
  return (
    <div className="absolute bottom-8 left-12 flex gap-16">
      {button('Navigate', <Navigation size={20} />, 'navigate_btn', openNavigation)}
      {button('Open in maps', <MapPinned size={20} />, 'map_redirect', openPlace)}
    </div>
  )
}
