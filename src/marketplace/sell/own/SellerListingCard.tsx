/*
 * Draws one of the owner's listings as a card: picture and summary on top, a button to finish or
 * edit it, a delete button, and the ticker if the view count is known. The upper part and the edit
 * button both open the stored listing and differ in what they report. Deletion goes another way:
 * it asks first, then sends an event to SellerListingsController, whose state the list of cards is
 * drawn from. The card keeps no state of its own.
 */
import { formatIndianNumber } from '../../../core/formats'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { BrokenPicture, RemoteImage } from '../../../widgets/RemoteImage'
import type { SellerOrder } from '../../api/sellerListings'
import uploadPicture from '../../assets/images/click_to_upload_image.svg'
import deleteIcon from '../../assets/images/delete_icon.svg'
import unfinishedPicture from '../../assets/images/incomplete_listing_image_bg.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { SellerListingsController } from '../sellerListingsController'
import { askDelete } from './DeleteListingSheet'
import { ListingEngagementTicker } from './ListingEngagementTicker'
import { listingStatus } from './listingStatus'

/**
 * `screen` says where the card stands. It serves the events alone and changes nothing in the look.
 */
type SellerListingCardProps = {
  listing: SellerOrder
  screen: 'sell_truck' | 'all_vehicle_list'
}

/** One of the owner's trucks for sale. */
export function SellerListingCard({ listing, screen }: SellerListingCardProps) {
  const { open } = useMarketplaceRoutes()
  const { order_id, order_status, photos } = listing
  const isUnfinished = order_status === 'INCOMPLETE'
  // A list whose places are all empty counts as having no photos.
  const hasPhotos = photos.some(Boolean)
  const openForm = () => open('stored_listing', { orderId: order_id! })
  // Reports the tap only on 'sell_truck' and only while photos are missing; otherwise the listing
  // opens without an event.
  const openByCard = () => {
    if (screen === 'sell_truck' && !hasPhotos)
      MarketplaceTracker.trackClick('upload_image', 'all_vehicle_list', 'vehicle_card')
    openForm()
  }
  // Reports 'complete_listing' for an unfinished order, else 'edit_btn' with a note on whether it
  // has photos. The listing opens either way.
  const openByButton = () => {
    if (isUnfinished) MarketplaceTracker.trackClick('complete_listing', screen, 'vehicle_card')
    else
      MarketplaceTracker.trackClick('edit_btn', screen, 'vehicle_card', {
        type: hasPhotos ? 'with_image' : 'without_image',
      })
    openForm()
  }
  return (
    <article className="overflow-hidden rounded-12 border border-line bg-white">
      <button type="button" className="block w-full text-left" onClick={openByCard}>
        <ListingSummary listing={listing} />
      </button>
      <div className="mx-16 flex gap-8 border-t border-line py-12">
        <AppButton
          label={isUnfinished ? 'लिस्टिंग पूरी करें' : 'एडिट करें'}
          className={`medium-14 min-h-44 grow ${isUnfinished ? 'bg-brand' : 'bg-line text-ink'}`}
          onTap={openByButton}
        />
        <DeleteButton listing={listing} screen={screen} />
      </div>
      {listing.view_count !== null && <ListingEngagementTicker listing={listing} />}
    </article>
  )
}

/**
 * Shows the first photo, or a drawing if that place is empty: one for unfinished listings, another
 * for the rest. The text is built of spans because it stands inside a button, where HTML allows no
 * block elements such as div.
 */
function ListingSummary({ listing }: { listing: SellerOrder }) {
  const { vehicle_no, price, brand, model, photos, order_status } = listing
  // Has a label for a null or unknown status too, so no check is needed below.
  const status = listingStatus(order_status)
  const [photo] = photos
  return (
    <>
      {photo ? (
        <RemoteImage
          address={photo}
          alt=""
          width="100%"
          height={149}
          fit="cover"
          error={<BrokenPicture />}
        />
      ) : (
        <img
          src={order_status === 'INCOMPLETE' ? unfinishedPicture : uploadPicture}
          alt=""
          className="h-149 w-full object-cover"
        />
      )}
      <span className="block px-16 py-12">
        <span className="flex flex-wrap justify-between gap-x-8">
          <span className="semiBold-16 wrap-anywhere">{vehicle_no}</span>
          {price !== null && (
            <span className="bold-16">{`₹ ${formatIndianNumber(Math.floor(price), 2)}`}</span>
          )}
        </span>
        <span className="medium-12 block text-muted">
          <span className={status.className}>{status.label}</span>
          {` . ${[brand, model].filter(Boolean).join(' ')}`}
        </span>
      </span>
    </>
  )
}

function DeleteButton({ listing: { order_id, vehicle_no }, screen }: SellerListingCardProps) {
  const navigator = useNavigator()
  // The holder that the list of cards reads as well, so a deletion sent to it also changes that
  // list.
  const listings = useHolder(SellerListingsController)
  // Sends the delete event only after a yes. The tap is reported before the question, so it counts
  // even if the owner then says no.
  const remove = async () => {
    // The vehicle number goes along from the full list only; on 'sell_truck' the event has no
    // details.
    const about = screen === 'all_vehicle_list' ? { vehicle_number: vehicle_no } : undefined
    MarketplaceTracker.trackClick('delete_btn', screen, 'vehicle_card', about)
    if (await askDelete(navigator, vehicle_no ?? undefined))
      listings.add({ kind: 'DeleteSellerListing', orderId: order_id! })
  }
  return (
    <AppButton
      aria-label={`Delete ${vehicle_no}`}
      className="size-44 shrink-0 bg-[#fce9e8]"
      onTap={() => void remove()}
    >
      <img src={deleteIcon} alt="" className="size-24" />
    </AppButton>
  )
}
