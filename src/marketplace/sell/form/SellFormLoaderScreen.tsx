import { useBackKey, usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderListener, useOwn } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { failureText } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import { ToastService } from '../../../widgets/toastService'
import loading from '../../assets/images/loading_gif.svg'
import { MarketplaceSession } from '../../marketplaceSession'
import { marketplaceTraces } from '../../marketplaceTraces'
import { useMarketplaceRoutes } from '../../routes'
import { StoredListing } from '../listing/findListing'
import { openListing } from '../listing/openListing'
import type { OpenListingArgs } from '../routes'
import { SellerListingsController } from '../sellerListingsController'

type SellFormLoaderScreenProps = OpenListingArgs & {
  /** The seller closes it, or the listing can't be loaded. */
  onBack?: () => void
}

/** Loads one of the owner's listings, and makes way for its form. */
export function SellFormLoaderScreen({ orderId, opensPhotos, onBack }: SellFormLoaderScreenProps) {
  const page = usePage()
  const { replace } = useMarketplaceRoutes()
  const { forms } = useHolder(SellerListingsController)
  const stored = useOwn(() => new StoredListing())
  const goBack = onBack ?? (() => page.close())
  useBackKey(goBack)
  useOpened(() => {
    marketplaceTraces.startPerfTrace('buySell_F40')
    const begun = forms.state.find(({ order }) => order.id === orderId)
    if (begun) replace('listing_form', { listing: begun, opensPhotos })
    else stored.send(orderId)
  })
  useHolderListener(stored, state => {
    if (state.kind === 'ListingLoaded') {
      replace('listing_form', { listing: openListing(forms, state.data), opensPhotos })
    } else if (state.kind === 'ListingFailed') {
      marketplaceTraces.stopPerfTrace('buySell_F40')
      ToastService.show(failureText(state.error))
      goBack()
    }
  })
  return (
    <PageFrame
      className="bg-page"
      appBar={<AppBar onBack={goBack} className="border-b border-line bg-white" />}
    >
      <div
        role="status"
        className="flex min-h-full flex-col items-center justify-center gap-24 p-24 text-center"
      >
        <img src={loading} alt="" className="size-125" />
        <p className="medium-18">
          Please Wait,
          <br />
          we are receiving your truck information
        </p>
      </div>
    </PageFrame>
  )
}

/** The host opens the module for a listing that is not finished yet. */
export function IncompleteListingScreen() {
  const { openAlone } = useMarketplaceRoutes()
  return (
    <SellFormLoaderScreen
      orderId={MarketplaceSession.orderNumber!}
      onBack={() => openAlone('buynsell_landing', { tab: 'sellScreen' })}
    />
  )
}
