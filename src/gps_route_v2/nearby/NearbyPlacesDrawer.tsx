/*
 * Lists the places near the truck in a drawer, following the load it is given: a shimmer, a
 * failure with retry, a message when nothing was found, or the rows. It keeps no state and leaves
 * loading to its parent. Each row offers navigation and sharing, and both go through one wrapper
 * that checks for a position and reports the tap.
 */
import { Navigation, Share2 } from 'lucide-react'
import type { NearByDataEnum } from '../../core/enums'
import { directionsLink, openDirections } from '../../platform/links'
import type { LatLng } from '../../platform/map/mapObjects'
import { AppButton } from '../../widgets/AppButton'
import { LoadView } from '../../widgets/LoadView'
import { ToastService } from '../../widgets/toastService'
import { ShareHelper } from '../live/sharing/shareHelper'
import { TitleCaseText } from '../titleCase'
import { nearbyKinds, trackNearby } from './nearbyKinds'
import type { NearbyLoad, NearbyPlace } from './nearbyPlacesController'

/** The list of the places near the truck, each with its way there. */
export function NearbyPlacesDrawer({
  screenType,
  load,
  onRetry,
}: {
  screenType: NearByDataEnum
  load: NearbyLoad
  /**
   * Called from the failure view. The parent is expected to start the same lookup again and pass
   * the new load down.
   */
  onRetry: () => void
}) {
  // The four conditions exclude each other, so one section shows at a time. An empty result is
  // told apart from a failure, as it gets a message without a retry.
  return (
    <>
      <div className="sticky top-0 z-1 flex h-20 items-center justify-center rounded-t-12 bg-white">
        <span className="h-4 w-12 border-y border-faint" />
      </div>
      {load.kind === 'NearbyPlacesLoading' && <NearbyDrawerShimmer />}
      {load.kind === 'NearbyPlacesFailed' && <LoadView failure={load.error} onRetry={onRetry} />}
      {load.kind === 'NearbyPlacesLoaded' && load.places.length === 0 && (
        <p role="status" className="medium-16 p-24 text-center">
          {nearbyKinds[screenType].noneFound}
        </p>
      )}
      {load.kind === 'NearbyPlacesLoaded' && load.places.length > 0 && (
        <ul>
          {load.places.map((place, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a load replaces them all
            <PlaceRow key={i} index={i} place={place} screenType={screenType} />
          ))}
        </ul>
      )}
    </>
  )
}

/**
 * One place with its two buttons. `index` counts from 0 and serves analytics only.
 */
function PlaceRow({
  index,
  place: { title, subtitle, at },
  screenType,
}: {
  index: number
  place: NearbyPlace
  screenType: NearByDataEnum
}) {
  // Builds a tap handler from an event name and an action. A place without a position ends in a
  // toast, with neither the action run nor the tap reported. This check is why `go` can take a
  // position that is not null.
  const act = (event: string, go: (to: LatLng) => Promise<unknown>) => () => {
    if (!at) return ToastService.show('Location is not available')
    // The action is started but not awaited, so the tap is reported whether or not the action
    // succeeds.
    void go(at)
    // `vehicle_number` carries the row's index, so the first row reports 0 on all nearby screens.
    // Title and subtitle are joined without a space between them.
    trackNearby(screenType, 'bottom_drawer', event, {
      pairs: { vehicle_number: index, location_details: title + subtitle },
    })
  }
  // Passes no picture, so ShareHelper takes its text path and sends this text, a space and the
  // directions link. Without `text` it would fall back to the wording for tracking the truck. Only
  // the 'unavailable' outcome brings a toast.
  const share = async (to: LatLng) => {
    const text = 'Click here to find near by location'
    const outcome = await ShareHelper.shareLink(directionsLink(to), { text })
    if (outcome === 'unavailable') ToastService.show('Some error occurred!')
  }
  return (
    <li className="border-b border-edge px-16 py-12">
      <div className="flex items-start gap-18">
        <h2 className="medium-16 mr-21 min-w-0 grow wrap-anywhere">{title}</h2>
        <AppButton.smallIcon
          label={`Navigate to ${title}`}
          className={roundButton}
          onTap={act(nearbyKinds[screenType].navigateEvent, openDirections)}
        >
          <Navigation size={16} />
        </AppButton.smallIcon>
        <AppButton.smallIcon
          label={`Share ${title}`}
          className={roundButton}
          onTap={act('share_btn', share)}
        >
          <Share2 size={16} />
        </AppButton.smallIcon>
      </div>
      <p className="regular-14 mt-4 mr-72 text-muted">{TitleCaseText.toTitleCase(subtitle)}</p>
    </li>
  )
}

/**
 * Shared by both buttons of a row to keep them the same size.
 */
const roundButton = 'size-26 rounded-full border border-edge text-brand'

/**
 * Two grey rows that mimic PlaceRow: a title, two buttons and a line below. The boxes hold no
 * text, so the role and label tell screen readers that the list is loading.
 */
function NearbyDrawerShimmer() {
  const box = 'rounded-8 bg-[#e0e0e0]'
  return (
    <div role="status" aria-label="Loading" className="animate-pulse">
      {['first', 'second'].map(row => (
        <div key={row} className="border-b border-edge px-16 py-12">
          <div className="flex gap-12">
            <div className={`mr-auto h-24 w-140 ${box}`} />
            <div className={`size-20 ${box}`} />
            <div className={`size-20 ${box}`} />
          </div>
          <div className={`mt-8 h-22 w-260 ${box}`} />
        </div>
      ))}
    </div>
  )
}
