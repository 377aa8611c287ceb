import { useNavigator } from '../../toolkit/navigator'
import { Provide } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { NotificationBell } from '../bell/NotificationBell'
import { MarketplaceTracker } from '../marketplaceTracker'
import type { TabPageProps } from '../routes'
import { VehicleSpecStore } from '../sharedStores'
import { BuySellToggle } from '../widgets/BuySellToggle'
import { ListingFeed } from './feed/ListingFeed'

/** Trucks for sale. */
export function BuyLandingScreen({ bottomBar, onSelectTab }: TabPageProps) {
  const navigator = useNavigator()
  useOpened(() => MarketplaceTracker.trackScreenView('buy_truck'))
  const leave = () => {
    MarketplaceTracker.trackBackButton('buy_truck')
    navigator.leaveModule()
  }
  const switchToSelling = () => {
    MarketplaceTracker.trackClick('sell_truck_toggle', 'buy_truck', 'top_nav')
    onSelectTab('sellScreen')
  }
  return (
    <Provide holders={[[VehicleSpecStore, () => new VehicleSpecStore()]]}>
      <PageFrame
        className="bg-page"
        appBar={
          <AppBar title="बाज़ार" onBack={leave}>
            <NotificationBell />
            <BuySellToggle current="buy" onTap={switchToSelling} />
          </AppBar>
        }
        footer={bottomBar}
      >
        <ListingFeed />
      </PageFrame>
    </Provide>
  )
}
