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
  const { isSaving, isSending } = useHolderState(listing)
  const { vehicleNumber, isSaved, isOver } = listing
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
      {!isOver && (
        <AppButton.outlined
          label="जारी रखें"
          className="medium-14 w-auto shrink-0"
          onTap={() => open('listing_form', { listing })}
        />
      )}
      {!isSaved && (
        <AppButton.smallIcon
          label="Drop the changes"
          className="aria-disabled:opacity-40"
          onTap={isSaving || isSending ? undefined : askToDrop} // what is on its way arrives
        >
          <X size={20} className="text-muted" />
        </AppButton.smallIcon>
      )}
    </section>
  )
}

function whatIsLacking(listing: SellListingStore): string {
  const { order, photos, state, video } = listing
  if (listing.isOver) return 'लिस्टिंग भेज दी गई।'
  if (listing.isSaved) return 'सेव हो गया।'
  if (state.isUploading) return 'फोटो और वीडियो अपलोड हो रहे हैं।'
  if (state.isSending) return 'लिस्टिंग भेजी जा रही है।'
  if (state.isSaving) return 'सेव हो रहा है।'
  const lacksMedia =
    photos.state.kind === 'PhotoUploadError' || video.state.kind === 'VideoUploadFailed'
  const lacksChanges = order.isUnfinished && order.hasChanges
  const reason = (order.failure instanceof Refusal && order.failure.words) || ''
  if (order.isUnsent && !order.hasChanges) return `लिस्टिंग नहीं भेजी जा सकी। ${reason}`
  if (!lacksMedia && !lacksChanges) return `आपके बदलाव अभी भेजे नहीं गए हैं। ${reason}`
  if (!navigator.onLine) return 'आप ऑफ़लाइन हैं। ऑनलाइन होते ही आपके बदलाव सेव हो जाएंगे।'
  if (lacksMedia) return 'आपकी फोटो या वीडियो अपलोड नहीं हो सकी।'
  return `आपके बदलाव सेव नहीं हो सके। ${reason}`
}

type DropDialogProps = { listing: SellListingStore; onDrop: () => void }

const DropDialog = ({ listing: { vehicleNumber, order }, onDrop }: DropDialogProps) => (
  <CenteredDialog
    title={`${vehicleNumber} के बदलाव हटाएँ?`}
    actions={
      <>
        <DialogButton label="नहीं" />
        <DialogButton label="हटाएँ" onTap={onDrop} />
      </>
    }
  >
    <p className="regular-14">
      {order.id === null
        ? 'यह ट्रक अभी सेव नहीं हुआ है। आपने जो भरा है, वह सब हट जाएगा।'
        : 'लिस्टिंग वैसी ही रहेगी, जैसी पिछली बार सेव हुई थी।'}
    </p>
  </CenteredDialog>
)
