import { ArrowRight, X } from 'lucide-react'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { PageFrame } from '../../../widgets/PageFrame'
import { SlantedBackgroundPainter } from '../../../widgets/painters'
import checkList from '../../assets/images/check_list_circle_form_filling.svg'
import { marketplaceTraces } from '../../marketplaceTraces'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'

const SCREEN = 'vehicle_details_confirmed'

/** Tells the seller that his truck is being checked. */
export function ListingSubmittedScreen({ orderId }: { orderId: string }) {
  const { open, openAlone } = useMarketplaceRoutes()
  useOpened(() => {
    marketplaceTraces.stopPerfTrace('buySell_F41')
    MarketplaceTracker.trackScreenView(SCREEN)
  })
  const showOwnTrucks = () => openAlone('buynsell_landing', { tab: 'sellScreen' })
  const close = () => {
    MarketplaceTracker.trackCrossButton('success_card', SCREEN)
    showOwnTrucks()
  }
  const goOn = () => {
    MarketplaceTracker.trackClick('done_btn', SCREEN, 'bottom_nav')
    showOwnTrucks()
  }
  const edit = () => {
    MarketplaceTracker.trackClick('arrow_btn', 'vehicle_details_fetching', 'success_card')
    open('stored_listing', { orderId })
  }
  return (
    <PageFrame
      appBar={
        <header className="relative z-10 flex min-h-56 shrink-0 items-center justify-end px-4">
          <AppButton.icon label="Close" onTap={close}>
            <X className="size-32 rounded-full bg-line p-6 text-dim" />
          </AppButton.icon>
        </header>
      }
      footer={
        <div className="relative flex shrink-0 flex-col border-t border-line bg-white p-16">
          <MarketplacePrimaryButton label="आगे बढ़ें" onTap={goOn} />
        </div>
      }
    >
      <SlantedBackgroundPainter />
      <div className="relative flex min-h-full flex-col items-center gap-8 px-16 pb-30 text-center">
        <div className="flex grow flex-col items-center justify-center gap-8">
          <img src={checkList} alt="" className="size-60" />
          <h1 className="semiBold-18">आपकी लिस्टिंग की जांच हो रही है</h1>
          <p className="regular-16">
            एक बार कन्फर्म हो जाने पर, वैरिफाइड खरीदार सीधे आपके फ़ोन नंबर पर आपसे संपर्क करेंगे
          </p>
        </div>
        <AppButton
          className="semiBold-16 min-h-56 w-full justify-between rounded-12 border border-line bg-white px-16 text-ink"
          label="अपनी लिस्टिंग में बदलाव करें"
          trailing={<ArrowRight size={20} className="shrink-0" />}
          onTap={edit}
        />
      </div>
    </PageFrame>
  )
}
