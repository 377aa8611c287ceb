import { X } from 'lucide-react'
import { Refusal } from '../../../core/rest/apiResult'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { CenteredDialog, DialogButton } from '../../../widgets/CenteredDialog'
import { useMarketplaceRoutes } from '../../routes'
import type { SellListingStore } from '../listing/sellListingStore'
import { SellerListingsController } from '../sellerListingsController'

/** The seller left a form of which the service lacks something, and can go on there. */
export function UnsavedNotice({ listing }: { listing: SellListingStore }) {
  const pages = useNavigator()
  const { open } = useMarketplaceRoutes()
  const listings = useHolder(SellerListingsController)
  useHolderState(listing)
  const { vehicleNumber } = listing
  const askToDrop = () => {
    const drop = () => listings.add({ kind: 'ChangesDropped', listing })
    pages.push({ sheet: true, view: <DropDialog listing={listing} onDrop={drop} /> })
  }
  return (
    <section
      role="alert"
      className="flex flex-wrap items-center justify-end gap-8 rounded-12 border border-amber bg-white p-16"
    >
      <p className="regular-14 grow basis-[10em]">
        <b className="semiBold-14 block">{vehicleNumber}</b>
        {whatIsLacking(listing)}
      </p>
      <AppButton.outlined
        label="Continue"
        className="medium-14 w-auto shrink-0"
        onTap={() => open('listing_form', { listing })}
      />
      <AppButton.smallIcon label="Drop the changes" onTap={askToDrop}>
        <X size={20} className="text-muted" />
      </AppButton.smallIcon>
    </section>
  )
}

function whatIsLacking({ isKept, order, photos, state, video }: SellListingStore): string {
  if (isKept) return 'Saved.'
  if (state.isUploading) return 'Photos and video are being uploaded.'
  if (state.isSaving) return 'Being saved.'
  const lacksMedia =
    photos.state.kind === 'PhotoUploadError' || video.state.kind === 'VideoUploadFailed'
  const lacksChanges = order.isUnfinished && order.hasChanges
  if (!lacksMedia && !lacksChanges) return 'Your changes have not been sent.'
  if (!navigator.onLine) return 'You are offline. Your latest changes are saved when you are back.'
  if (lacksMedia) return 'Your photos or video could not be uploaded.'
  const reason = order.failure instanceof Refusal && order.failure.words
  return `Your latest changes could not be saved. ${reason || ''}`
}

type DropDialogProps = { listing: SellListingStore; onDrop: () => void }

const DropDialog = ({ listing: { vehicleNumber, order }, onDrop }: DropDialogProps) => (
  <CenteredDialog
    title={`Drop your changes to ${vehicleNumber}?`}
    actions={
      <>
        <DialogButton label="No" />
        <DialogButton label="Drop" onTap={onDrop} />
      </>
    }
  >
    <p className="regular-14">
      {order.id === null
        ? 'This truck is not saved yet. All that you filled in will be gone.'
        : 'The listing stays as it was saved last.'}
    </p>
  </CenteredDialog>
)
