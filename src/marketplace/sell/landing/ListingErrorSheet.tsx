import type { FormErrorStatus } from '../../../core/enums'
import { usePage } from '../../../toolkit/navigator'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import warning from '../../assets/images/warning_icon.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import type { LookUpFailure } from '../listing/findListing'

const SCREEN = 'sell_truck'
const LISTED = 'vehicle_already_listed_pop_up'

/** The names of the failures that are counted. */
const popups: Partial<Record<FormErrorStatus, string>> = {
  vehicleListed: LISTED,
  noDataFound: 'vehicle_not_found_pop_up',
}

type ListingErrorSheetProps = { vehicleNumber: string; failure: LookUpFailure }

/** Why a truck can't be listed, and what the owner can do instead. */
export function ListingErrorSheet({ vehicleNumber, failure }: ListingErrorSheetProps) {
  const page = usePage()
  const { open } = useMarketplaceRoutes()
  const isListed = failure.status === 'vehicleListed'
  const popup = failure.status && popups[failure.status]
  const trackClose = () => {
    if (popup) MarketplaceTracker.trackCrossButton(popup, SCREEN, vehicleNumber)
  }
  const viewListing = () => {
    MarketplaceTracker.trackClick('view_listing', SCREEN, LISTED, { vehicle_number: vehicleNumber })
    page.close()
    open('your_listings')
  }
  const listAnother = () => {
    if (popup) MarketplaceTracker.trackClick('list_new_truck', SCREEN, popup)
    page.close()
  }
  return (
    <CloseableBottomSheet
      onClose={trackClose}
      header={<img src={warning} alt="" className="-mt-28 size-56" />}
    >
      <div className="flex flex-col gap-16 px-16 pt-40 pb-16 text-center">
        <h2 className="medium-20 wrap-anywhere">{vehicleNumber}</h2>
        <div className="regular-16 rounded-8 border border-line p-16">
          <p>{failure.message}</p>
          {isListed && (
            <button
              type="button"
              className="medium-18 min-h-48 px-16 text-brand"
              onClick={viewListing}
            >
              View listing
            </button>
          )}
        </div>
        <MarketplacePrimaryButton label="List a new Truck" onTap={listAnother} />
      </div>
    </CloseableBottomSheet>
  )
}
