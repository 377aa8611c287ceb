import { X } from 'lucide-react'
import { useHolder } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { useMarketplaceRoutes } from '../../routes'
import type { SellListingStore } from '../listing/sellListingStore'
import { SellerListingsController } from '../sellerListingsController'

/** The seller left a form whose changes have not gone out, and can go on there. */
export function UnsavedNotice({ listing }: { listing: SellListingStore }) {
  const { open } = useMarketplaceRoutes()
  const listings = useHolder(SellerListingsController)
  const release = () => listings.add({ kind: 'ListingReleased', listing })
  const goOn = () => {
    release()
    open('listing_form', { listing })
  }
  return (
    <section
      role="alert"
      className="flex items-center gap-8 rounded-12 border border-amber bg-white p-16"
    >
      <p className="regular-14 min-w-0 grow">
        <b className="semiBold-14 block">{listing.vehicleNumber}</b>
        {listing.order.isUnfinished
          ? 'Your latest changes could not be saved.'
          : 'Your changes have not been sent.'}
      </p>
      <AppButton.outlined label="Continue" className="medium-14 w-auto shrink-0" onTap={goOn} />
      <AppButton.smallIcon label="Drop the changes" onTap={release}>
        <X size={20} className="text-muted" />
      </AppButton.smallIcon>
    </section>
  )
}
