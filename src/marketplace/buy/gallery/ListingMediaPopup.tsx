import { lateScreen } from '../../../toolkit/lateScreen'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { MarketplaceTracker } from '../../marketplaceTracker'
import type { ListingGalleryProps } from './ListingGallery'

const ListingGallery = lateScreen(async () => (await import('./ListingGallery')).ListingGallery)

/** All photos and the video of a truck, large. */
export function ListingMediaPopup(gallery: ListingGalleryProps) {
  const { media, opened, listing } = gallery
  return (
    <CloseableBottomSheet
      onClose={() => {
        if (media[opened]?.kind === 'video')
          MarketplaceTracker.trackCrossButton('video_pop_up', 'buy_truck', listing.vehicle_no)
      }}
    >
      <ListingGallery {...gallery} />
    </CloseableBottomSheet>
  )
}
