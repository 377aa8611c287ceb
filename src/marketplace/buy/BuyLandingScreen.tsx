import { ChevronDown, MapPin } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { Provide, useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { NotificationBell } from '../bell/NotificationBell'
import { MarketplaceTracker } from '../marketplaceTracker'
import { type TabPageProps, useMarketplaceRoutes } from '../routes'
import { VehicleSpecStore } from '../sharedStores'
import { BuySellToggle } from '../widgets/BuySellToggle'
import { CityListStore } from './cityListStore'
import { ListingFeed } from './feed/ListingFeed'
import { BuyerFilterStore } from './filters/buyerFilterStore'
import type { FilterSectionKey } from './filters/filterSections'
import { AppliedFilters } from './landing/AppliedFilters'
import { FilterBar } from './landing/FilterBar'
import { FilterPopup } from './landing/FilterPopup'
import { LandingSearchBar } from './landing/LandingSearchBar'
import { useBrandHint } from './landing/useBrandHint'

/** Trucks for sale. */
export function BuyLandingScreen(tab: TabPageProps) {
  return (
    <Provide
      holders={[
        [VehicleSpecStore, () => new VehicleSpecStore()],
        [CityListStore, () => new CityListStore()],
      ]}
    >
      <Landing {...tab} />
    </Provide>
  )
}

function Landing({ bottomBar, onSelectTab }: TabPageProps) {
  const navigator = useNavigator()
  const landing = useRef<HTMLDivElement>(null)
  const cities = useHolder(CityListStore)
  useOpened(() => {
    MarketplaceTracker.trackScreenView('buy_truck')
    cities.send()
  })
  useBrandHint(landing)
  const leave = () => {
    MarketplaceTracker.trackBackButton('buy_truck')
    navigator.leaveModule()
  }
  const switchToSelling = () => {
    MarketplaceTracker.trackClick('sell_truck_toggle', 'buy_truck', 'top_nav')
    onSelectTab('sellScreen')
  }
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar title={<LocationButton />} onBack={leave}>
          <NotificationBell />
          <BuySellToggle current="buy" onTap={switchToSelling} />
        </AppBar>
      }
      footer={bottomBar}
    >
      <div ref={landing} className="isolate flex min-h-full flex-col">
        <LandingSearchBar />
        <Filters />
        <div className="grow">
          <ListingFeed />
        </div>
      </div>
    </PageFrame>
  )
}

/** The city of the trucks, which leads to the others. */
function LocationButton() {
  const { location } = useHolderState(useHolder(BuyerFilterStore))
  const routes = useMarketplaceRoutes()
  const open = () => {
    MarketplaceTracker.trackClick('location_click', 'buy_truck', 'top_nav')
    routes.open('buy_location')
  }
  return (
    <button
      type="button"
      className="medium-14 flex min-h-48 max-w-full items-center gap-4"
      onClick={open}
    >
      <MapPin size={18} className="shrink-0 text-brand max-[340px]:hidden" />
      <span className="line-clamp-2 text-left leading-tight">{location}</span>
      <ChevronDown size={16} className="shrink-0" />
    </button>
  )
}

/** Stays in sight while the trucks scroll, which folds an open filter. */
function Filters() {
  const [opened, setOpened] = useState<FilterSectionKey>()
  const bar = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const scroller = bar.current!.closest('main')!
    const fold = () => setOpened(undefined)
    scroller.addEventListener('scroll', fold, { passive: true })
    return () => scroller.removeEventListener('scroll', fold)
  }, [])
  return (
    <div ref={bar} className="sticky top-0 z-10 bg-page py-4">
      <FilterBar opened={opened} onOpen={setOpened} />
      <div className="relative">
        <div className={opened && 'invisible'}>
          <AppliedFilters />
        </div>
        {opened && <FilterPopup key={opened} kind={opened} onClose={() => setOpened(undefined)} />}
      </div>
    </div>
  )
}
