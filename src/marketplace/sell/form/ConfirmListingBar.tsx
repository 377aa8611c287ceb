import { AppButton } from '../../../widgets/AppButton'
import { marketplaceTraces } from '../../marketplaceTraces'
import { MarketplaceTracker } from '../../marketplaceTracker'
import type { SellListingStore } from '../listing/sellListingStore'
import { ConfirmListingButton } from './ConfirmListingButton'

type ConfirmListingBarProps = { listing: SellListingStore; onChangeContact: () => void }

/** Below the form of a truck that is offered already. */
export function ConfirmListingBar({ listing, onChangeContact }: ConfirmListingBarProps) {
  const track = (name: string) =>
    MarketplaceTracker.trackClick(name, 'vehicle_details_fetching', 'vehicle_info_card')
  return (
    // Beside the keyboard of a small phone it would leave no room for what is typed.
    <div className="flex shrink-0 flex-col gap-8 border-t border-line bg-white p-16 [@media(max-height:420px)]:[main:has(input:focus)+&]:hidden">
      <ConfirmListingButton
        listing={listing}
        onTap={() => {
          marketplaceTraces.startPerfTrace('buySell_F41')
          track('confirm_listing')
        }}
      />
      <AppButton
        label="संपर्क जानकारी बदलें"
        className="semiBold-16 min-h-48 w-full text-brand"
        onTap={() => {
          track('check_listing')
          onChangeContact()
        }}
      />
    </div>
  )
}
