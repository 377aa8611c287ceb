import type { ReactNode } from 'react'
import { isUnanswered } from '../../../core/rest/apiResult'
import { inFront } from '../../../platform/foreground'
import { useBackKey, useNavigator, usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState, useOwn } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { failureText, LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { ToastService } from '../../../widgets/toastService'
import { marketplaceTraces } from '../../marketplaceTraces'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { VehicleSpecStore } from '../../sharedStores'
import type { SellListingStore } from '../listing/sellListingStore'
import type { SellingRoutes } from '../routes'
import { SellerListingsController } from '../sellerListingsController'
import { ConfirmDetailsSheet } from './ConfirmDetailsSheet'
import { ConfirmListingBar } from './ConfirmListingBar'
import { FormProgressRing } from './FormProgressRing'
import { FormStepTile } from './FormStepTile'
import { useFormSteps } from './useFormSteps'
import { VehicleDetailTiles } from './VehicleDetailTiles'

/** Where a truck is made ready for its buyers, step by step. */
export function VehicleDetailsFetchScreen({
  listing,
  opensPhotos = false,
}: SellingRoutes['listing_form']) {
  const navigator = useNavigator()
  const isEdited = listing.mode === 'asEdit'
  const screen = isEdited ? 'vehicle_edit' : 'vehicle_details_fetching'
  const askForContact = () =>
    void showTransparentBottomSheet(navigator, <ConfirmDetailsSheet listing={listing} />)
  const steps = useFormSteps(listing, opensPhotos, askForContact)
  useHolderState(listing) // the tiles tell its values
  useOpened(() => {
    MarketplaceTracker.trackScreenView(screen)
    marketplaceTraces.stopPerfTrace('buySell_F20')
    marketplaceTraces.stopPerfTrace('buySell_F40')
  })
  const leave = useWaysOut(listing)
  const goBack = () => {
    MarketplaceTracker.trackBackButton(screen)
    leave()
  }
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar
          title={<span className="medium-16">{`${listing.vehicleNumber}- सभी जानकारी`}</span>}
          onBack={goBack}
          className="border-b border-line bg-white"
        >
          <FormProgressRing count={steps.progress} />
        </AppBar>
      }
      footer={isEdited && <ConfirmListingBar listing={listing} onChangeContact={askForContact} />}
    >
      <WithVehicleSpec>
        <div ref={isEdited ? showEnd : undefined} className="flex flex-col gap-9 px-16 py-22">
          <VehicleDetailTiles listing={listing} />
          {steps.shown.map(({ Card, summary, selection, ...texts }, i) => (
            <FormStepTile
              key={selection}
              {...texts}
              summary={summary(listing)}
              isOpen={steps.open === i}
              onToggle={open => steps.setOpen(open ? i : null)}
            >
              <Card listing={listing} isOpen={steps.open === i} onNext={() => steps.next(i)} />
            </FormStepTile>
          ))}
        </div>
      </WithVehicleSpec>
    </PageFrame>
  )
}

/** What the seller can change lies below what he can't. */
const showEnd = (tiles: HTMLElement | null) =>
  tiles?.scrollIntoView({ block: 'end', behavior: 'smooth' })

/** The seller's own ways lead to his trucks: going back, and sending the listing. */
function useWaysOut(listing: SellListingStore): () => void {
  const page = usePage()
  const listings = useHolder(SellerListingsController)
  const { open, openAlone } = useMarketplaceRoutes()
  const showOwnTrucks = () => openAlone('buynsell_landing', { tab: 'sellScreen' })
  useBackKey(showOwnTrucks)
  useOpened(() => {
    void page.result.then(() => {
      listing.add({ kind: 'ListingLeft' }) // also when the host has opened another module
      listings.add({ kind: 'LoadSellerListings' })
    })
  })
  useHolderListener(listing, ({ kind, isSending }, previous) => {
    const { id, failure } = listing.order
    if (kind === 'ListingSaved') {
      showOwnTrucks()
      open('listing_submitted', { orderId: id! })
    } else if (previous.isSending && !isSending) {
      marketplaceTraces.stopPerfTrace('buySell_F41')
      const message = failure ? sendingFailureText(failure) : SENT_BEFORE_CHANGES
      void inFront().then(() => ToastService.show(message)) // he may be in the phone's gallery
    }
  })
  return showOwnTrucks
}

const SENT_BEFORE_CHANGES = 'लिस्टिंग भेज दी गई। आगे के बदलाव भेजने के लिए फिर से कन्फर्म करें।'

/** Without an answer the listing may have been sent. */
const sendingFailureText = (failure: unknown) =>
  isUnanswered(failure) ? failureText(failure) : `लिस्टिंग नहीं भेजी जा सकी। ${failureText(failure)}`

/** The form waits for the lists that its steps offer, but does without them. */
function WithVehicleSpec({ children }: { children: ReactNode }) {
  const { kind } = useHolderState(useOwn(() => new VehicleSpecStore()))
  const isThere = kind === 'VehicleSpecLoaded' || kind === 'VehicleSpecFailed'
  return isThere ? children : <LoadView />
}
