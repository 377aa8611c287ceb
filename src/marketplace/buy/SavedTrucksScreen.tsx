import { useState, useSyncExternalStore } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderListener } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { usePagingController } from '../../widgets/pagingController'
import { RemoteImage } from '../../widgets/RemoteImage'
import type { ListingCard } from '../api/listings'
import { SavedTrucksUseCase } from '../api/wishlistUseCases'
import { marketContent } from '../marketContent'
import { MarketplaceTracker } from '../marketplaceTracker'
import type { TabPageProps } from '../routes'
import { MarketplacePrimaryButton } from '../widgets/MarketplacePrimaryButton'
import { ListedCard } from './card/ListedCard'
import { TruckListingCard } from './card/TruckListingCard'
import { WishlistStore } from './wishlistStore'

const SCREEN = 'wishlist'

/** The trucks that the owner saved. */
export function SavedTrucksScreen({ bottomBar, onSelectTab }: TabPageProps) {
  const navigator = useNavigator()
  const wishlist = useHolder(WishlistStore)
  const [total, setTotal] = useState(0)
  const trucks = usePagingController<ListingCard>(
    async (page, signal) => {
      const { count, trucks } = await SavedTrucksUseCase.fetchPage(page, signal)
      setTotal(count)
      wishlist.compare(trucks.rows, page === 0 && trucks.isLast)
      return trucks
    },
    ({ order_id }) => order_id,
  )
  const hasTrucks = useSyncExternalStore(trucks.subscribe, () => trucks.shown.rows.length > 0)
  useOpened(() => MarketplaceTracker.trackScreenView(SCREEN))
  useOpened(() => trucks.subscribe(dropRemoved))
  useHolderListener(wishlist, ({ kind, count }) => {
    // The service has only now taken a truck that the owner saved.
    if (kind === 'WishlistCountLoaded' && Number(count) > total) void trucks.refreshAll()
    else if (kind === 'WishlistChanged') dropRemoved()
  })

  const leave = () => {
    MarketplaceTracker.trackBackButton(SCREEN)
    navigator.leaveModule()
  }
  const follow = (orderId: string, isSaved: boolean, answer: Promise<unknown>) => {
    if (isSaved) return // again, among its photos, which were still open
    setTotal(before => before - 1)
    trucks.remove(orderId, answer).catch(() => setTotal(before => before + 1))
  }
  /** The service may still list a truck whose removal is under way. */
  function dropRemoved() {
    for (const { order_id } of trucks.shown.rows) {
      const removal = wishlist.removalOf(order_id)
      if (removal) return follow(order_id, false, removal) // which calls this again for the others
    }
  }
  const showAll = () => {
    onSelectTab('buyScreen')
    MarketplaceTracker.trackClick('view_all_trucks', SCREEN)
  }
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar title="सेव किए गए ट्रक" onBack={leave}>
          {hasTrucks && <span className="bold-16 px-12">{`${total} ट्रक`}</span>}
        </AppBar>
      }
      footer={bottomBar}
    >
      <ApiPagedList
        controller={trucks}
        row={(listing, index) => (
          <ListedCard index={index}>
            <div className="px-16 pt-16">
              <TruckListingCard
                listing={listing}
                place={{ screen: SCREEN }}
                onSaveChange={(...change) => follow(listing.order_id, ...change)}
              />
            </div>
          </ListedCard>
        )}
        empty={<NothingSaved onShowAll={showAll} />}
        className="pb-16"
      />
    </PageFrame>
  )
}

const NothingSaved = ({ onShowAll }: { onShowAll: () => void }) => (
  <div className="flex min-h-full flex-col items-center justify-center gap-8 p-24 text-center">
    <RemoteImage
      address={marketContent('BuyAndSell_emptyWishlistImage.svg')}
      alt=""
      width={280}
      height={200}
      className="max-w-full"
    />
    <h2 className="semiBold-18">कोई ट्रक सेव्ड नहीं हैै</h2>
    <p className="regular-16 text-dim">'दिल' के बटन पर क्लिक करके ट्रक को इस लिस्ट में जोड़ें</p>
    <MarketplacePrimaryButton label="सभी ट्रक देखें" onTap={onShowAll} className="mt-24" />
  </div>
)
