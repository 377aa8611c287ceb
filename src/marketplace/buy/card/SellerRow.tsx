/*
 * Shows the seller's name and place next to a chip for the truck's papers. A tap on the chip
 * reports itself and then opens a sheet with the state of the documents.
 */
import { useNavigator } from '../../../toolkit/navigator'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { BuyerActivityUseCases } from '../../api/buyerUseCases'
import type { ListingCard } from '../../api/listings'
import truckOwnerImage from '../../assets/images/truckOwnerImage.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { DocumentStatusSheet } from '../../widgets/DocumentStatusSheet'
import { DocumentStatusChip } from './DocumentStatusChip'
import type { CardPlace } from './listingEvents'

/**
 * The screen is enough here, without the index, because the tap is reported with the truck's
 * number and not with its position in a list.
 */
type SellerRowProps = { listing: ListingCard; screen: CardPlace['screen'] }

/** Who sells the truck, and how its papers stand. */
export function SellerRow({ listing, screen }: SellerRowProps) {
  const navigator = useNavigator()
  const { user_info: seller, vehicle_no, order_id } = listing
  // The reports are sent without waiting, so the sheet opens at once. It is given only the truck's
  // number, not the listing.
  function openDocuments() {
    void BuyerActivityUseCases.recordListingEvent('paperButton', order_id)
    MarketplaceTracker.trackView('doc_status_pop_up', 'buy_truck', 'doc_status_pop_up')
    MarketplaceTracker.trackClick('paper_btn', screen, 'vehicle_card', {
      vehicle_number: vehicle_no,
    })
    showTransparentBottomSheet(navigator, <DocumentStatusSheet vehicleNumber={vehicle_no} />)
  }
  // The min-w-0 classes let the name and the city shrink below their text width; without them
  // truncate would have no effect in a flex row. A chip that wraps onto a line of its own stays at
  // the right.
  return (
    <div className="flex flex-wrap items-center justify-end gap-8">
      <div className="flex min-w-0 grow basis-130 items-center gap-8">
        <img src={truckOwnerImage} alt="" className="size-36" />
        <div className="min-w-0">
          <p className="medium-14 truncate">{seller.name}</p>
          <p className="regular-12 truncate text-grey">{`${seller.city}, ${seller.state}`}</p>
        </div>
      </div>
      <DocumentStatusChip listing={listing} onTap={openDocuments} />
    </div>
  )
}
