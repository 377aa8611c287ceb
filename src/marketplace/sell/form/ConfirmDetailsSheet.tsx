import { useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { type ContactDetails, ContactFields } from '../../widgets/ContactFields'
import { isReachable } from '../listing/sellListingForm'
import type { SellListingStore } from '../listing/sellListingStore'
import { ConfirmListingButton } from './ConfirmListingButton'

const SCREEN = 'vehicle_details_fetching'
const SHEET = 'confirm_details_btm_sheet'

/** Whom buyers shall call: the last step of a listing. */
export function ConfirmDetailsSheet({ listing }: { listing: SellListingStore }) {
  const { contact } = useHolderState(listing).form
  const check = (contact: ContactDetails) =>
    listing.add({
      kind: 'ListingStepChanged',
      step: 'truckSpecsSelected',
      isDone: isReachable(contact),
    })
  useOpened(() => {
    MarketplaceTracker.trackView('details_pop_up', SCREEN, SHEET)
    check(contact)
  })
  const change = (contact: ContactDetails) => {
    listing.add({ kind: 'ListingFieldChanged', fields: { contact } })
    check(contact)
  }
  return (
    <CloseableBottomSheet onClose={() => MarketplaceTracker.trackCrossButton(SHEET, SCREEN)}>
      <div className="flex flex-col gap-16 px-16 pt-24 pb-16">
        <ContactFields contact={contact} onChanged={change} />
        <ConfirmListingButton
          listing={listing}
          onTap={() => MarketplaceTracker.trackClick('confirm_btn', SCREEN, SHEET)}
        />
      </div>
    </CloseableBottomSheet>
  )
}
