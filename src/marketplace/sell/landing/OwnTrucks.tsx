import { useHolder, useHolderState } from '../../../toolkit/scope'
import { LoadView } from '../../../widgets/LoadView'
import { Spinner } from '../../../widgets/Spinner'
import { SellerListingCard } from '../own/SellerListingCard'
import { SellerListingsController } from '../sellerListingsController'
import { SellerReviews } from './SellerReviews'
import { UnsavedNotice } from './UnsavedNotice'

/** The trucks that the owner offers. */
export function OwnTrucks() {
  const listings = useHolder(SellerListingsController)
  const state = useHolderState(listings)
  const hasFailed = state.kind === 'SellerListingsFailed'
  const offersNone = state.orders.length === 0 && state.unsaved.length === 0
  return (
    <>
      {state.unsaved.map(listing => (
        <UnsavedNotice key={listing.vehicleNumber} listing={listing} />
      ))}
      {hasFailed && (
        <div className="rounded-12 border border-line bg-white">
          <LoadView
            failure={state.error}
            onRetry={() => listings.add({ kind: 'LoadSellerListings' })}
          />
        </div>
      )}
      {state.orders.length > 0 && <h2 className="medium-16">आपके ट्रक</h2>}
      {state.orders.map(order => (
        <SellerListingCard key={order.order_id} listing={order} screen="sell_truck" />
      ))}
      {state.orders.length === 0 && state.kind === 'SellerListingsLoading' && (
        <Spinner className="mx-auto my-32 size-36 text-white" />
      )}
      {offersNone && state.kind === 'SellerListingsLoaded' && <SellerReviews />}
    </>
  )
}
