import { useNavigator } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { PageFrame } from '../../../widgets/PageFrame'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { NotificationBell } from '../../bell/NotificationBell'
import { marketContent } from '../../marketContent'
import { MarketplaceTracker } from '../../marketplaceTracker'
import type { TabPageProps } from '../../routes'
import { BuySellToggle } from '../../widgets/BuySellToggle'
import { SellerListingsController } from '../sellerListingsController'
import { ListTruckCard } from './ListTruckCard'
import { OwnTrucks } from './OwnTrucks'

const SCREEN = 'sell_truck'

/** Where the owner begins to sell a truck, and sees those that he offers. */
export function SellLanding({ bottomBar, onSelectTab }: TabPageProps) {
  const navigator = useNavigator()
  const listings = useHolder(SellerListingsController)
  const { orders } = useHolderState(listings)
  useOpened(() => {
    MarketplaceTracker.trackScreenView(SCREEN)
    listings.add({ kind: 'LoadSellerListings' })
  })
  const leave = () => {
    MarketplaceTracker.trackBackButton(SCREEN)
    navigator.leaveModule()
  }
  const showTrucksToBuy = () => {
    MarketplaceTracker.trackClick('buy_truck_toggle', SCREEN, 'top_nav')
    onSelectTab('buyScreen')
  }
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar title={<span className="medium-16">बाज़ार</span>} onBack={leave}>
          <NotificationBell />
          <BuySellToggle current="sell" onTap={showTrucksToBuy} />
        </AppBar>
      }
      footer={bottomBar}
    >
      <div className="relative min-h-full">
        <div
          className={`absolute inset-x-0 top-0 overflow-hidden bg-linear-to-b from-[#002e58] to-[#316fb9] ${orders.length > 0 ? 'h-204' : 'bottom-0'}`}
        >
          <RemoteImage
            address={marketContent('buyAndSell_headercardV2.png')}
            alt=""
            width="100%"
            className="align-top"
          />
        </div>
        <div className="relative flex flex-col gap-16 px-16 pt-100 pb-24">
          <ListTruckCard />
          <OwnTrucks />
        </div>
      </div>
    </PageFrame>
  )
}
