/*
 * Asks in a bottom sheet whether a listing should go, and hands the answer back as a promise. The
 * sheet closes its page with true or false, or with no value from the cross, and only a strict
 * true counts as yes. Nothing is deleted here: that is left to whoever awaits the answer.
 */
import { X } from 'lucide-react'
import { type PageOpener, usePage } from '../../../toolkit/navigator'
import { AppButton } from '../../../widgets/AppButton'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'

/** Whether the owner says yes. */
export const askDelete = async (
  navigator: PageOpener,
  vehicleNumber: string | undefined,
): Promise<boolean> =>
  (await showTransparentBottomSheet<boolean>(
    navigator,
    <DeleteListingSheet vehicleNumber={vehicleNumber} />,
  ).result) === true

const SCREEN = 'all_vehicle_list'
const SHEET = 'delete_listing_pop_up'

function DeleteListingSheet({ vehicleNumber }: { vehicleNumber: string | undefined }) {
  const page = usePage<boolean>()
  // Builds the handler for one button: it reports the click under the button's name, then closes
  // the page with that button's answer.
  const answer = (name: string, answer: boolean) => () => {
    MarketplaceTracker.trackClick(name, SCREEN, SHEET, { vehicle_number: vehicleNumber })
    page.close(answer)
  }
  const close = () => {
    MarketplaceTracker.trackCrossButton(SHEET, SCREEN, vehicleNumber)
    // Closes without a value, so the awaited result isn't true and the listing stays.
    page.close()
  }
  return (
    <div className="rounded-t-12 bg-white px-16 pt-8 pb-[calc(16px+env(safe-area-inset-bottom))]">
      <div className="flex items-center justify-between gap-8">
        <h2 className="medium-16">Permanently delete your listing?</h2>
        <AppButton.icon label="Close" onTap={close} className="-mr-12 text-ink">
          <X size={20} />
        </AppButton.icon>
      </div>
      <div className="mt-8 flex gap-16">
        <AppButton.outlined label="No" className="bold-16" onTap={answer('no_btn', false)} />
        <MarketplacePrimaryButton label="Yes" onTap={answer('yes_btn', true)} />
      </div>
    </div>
  )
}
