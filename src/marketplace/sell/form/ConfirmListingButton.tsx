import { useOnTop } from '../../../toolkit/navigator'
import { useHolderState } from '../../../toolkit/scope'
import { BlockingLoader } from '../../../widgets/BlockingLoader'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import type { SellListingStore } from '../listing/sellListingStore'
import { type FormStep, formSteps } from './formSteps'

const toFillIn: Pick<FormStep, 'selection' | 'title'>[] = [
  ...formSteps,
  { selection: 'truckSpecsSelected', title: 'संपर्क जानकारी' },
]

type ConfirmListingButtonProps = { listing: SellListingStore; onTap: () => void }

/** Sends the listing, or tells what it still needs. */
export function ConfirmListingButton({ listing, onTap }: ConfirmListingButtonProps) {
  const { kind, doneSteps, isUploading, isSending } = useHolderState(listing)
  const isOnTop = useOnTop()
  const confirm = () => {
    onTap()
    listing.add({ kind: 'SubmitListing' })
  }
  const missing = toFillIn.filter(({ selection }) => !doneSteps.has(selection))
  return (
    <>
      {missing.length > 0 && (
        <p className="regular-14 text-alert">
          {`बाकी है: ${missing.map(({ title }) => title).join(', ')}`}
        </p>
      )}
      {missing.length === 0 && isUploading && (
        <p className="regular-14 text-dim">वीडियो अपलोड हो रही है</p>
      )}
      {kind !== 'ListingSubmitting' && isSending && (
        <p role="status" className="regular-14 text-dim">
          लिस्टिंग भेजी जा रही है। आप यह पेज छोड़ सकते हैं।
        </p>
      )}
      {listing.video.state.kind === 'VideoUploadFailed' && (
        <p className="regular-14 text-alert">वीडियो अपलोड नहीं हुआ हैं</p>
      )}
      <MarketplacePrimaryButton
        label="लिस्टिंग कन्फर्म करें"
        onTap={kind === 'ListingReady' ? confirm : undefined}
      />
      {kind === 'ListingSubmitting' && isOnTop && <BlockingLoader />}
    </>
  )
}
