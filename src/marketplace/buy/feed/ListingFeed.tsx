/*
 * Draws the buyer's list of trucks with its banners, count, paging and pull to refresh. The store
 * owns the paged list; this view only shows it and reacts to the store's changes. The surrounding
 * main element does the scrolling, so an ancestor of that kind must exist, both for the jump to
 * the top and for the scroll reports.
 */
import { type ComponentProps, type RefObject, useEffect, useRef } from 'react'
import { useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { ApiPagedList } from '../../../widgets/ApiPagedList'
import { LoadView } from '../../../widgets/LoadView'
import { PullToRefresh } from '../../../widgets/PullToRefresh'
import type { ListingCard } from '../../api/listings'
import { MarketplaceSession } from '../../marketplaceSession'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { ListedCard } from '../card/ListedCard'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { BannerStrip } from './BannerStrip'
import { FeedCard } from './FeedCard'
import { ListingCountHeader } from './ListingCountHeader'
import { NoTrucksView } from './NoTrucksView'

/** The trucks that fit the buyer's choice. It lies in whatever scrolls. */
export function ListingFeed() {
  const store = useHolder(BuyerFilterStore)
  const { listings } = store
  // Only the step between none and some matters for the banners: 0 to 12 counts as a change, 12 to
  // 30 does not.
  const { listingCount } = useHolderState(
    store,
    (next, previous) => next.listingCount > 0 !== previous.listingCount > 0,
  )
  const feed = useRef<HTMLDivElement>(null)
  useScrollEvents(feed)
  useHolderListener(store, ({ kind }) => {
    // Other trucks are coming.
    if (kind === 'BuyerFilterLoading') feed.current!.closest('main')!.scrollTo(0, 0)
  })
  return (
    <div ref={feed} className="h-full">
      <PullToRefresh onRefresh={listings.refresh}>
        {MarketplaceSession.isBannerView && listingCount > 0 && <BannerStrip />}
        <ListingCountHeader />
        <ApiPagedList
          controller={listings}
          row={feedRow}
          loading={<FeedLoadView />}
          failed={(failure, retry) => <FeedLoadView failure={failure} onRetry={retry} />}
          empty={<NoTrucksView />}
          className="pb-16"
        />
      </PullToRefresh>
    </div>
  )
}

/**
 * Stands outside the component, so the list gets the same function at each drawing.
 */
const feedRow = (listing: ListingCard, index: number) => (
  <ListedCard index={index}>
    <FeedCard listing={listing} index={index} />
  </ListedCard>
)

/** In the middle of what the bars above leave. */
const FeedLoadView = (load: ComponentProps<typeof LoadView>) => (
  <div className="h-[50vh]">
    <LoadView {...load} />
  </div>
)

/** Tells how far the buyer has come, about every tenth of the loaded trucks. */
function useScrollEvents(feed: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const scroller = feed.current!.closest('main')!
    // The last percentage reported. It only rises until the end is reached, so scrolling back up
    // reports nothing.
    let told = 0
    const onScroll = () => {
      const { scrollTop, scrollHeight, clientHeight } = scroller
      // With scrollTop 1200, scrollHeight 5000 and clientHeight 800 this is 1200 / 4200, so 28. If
      // everything fits, 0 / 0 gives NaN and the check below fails.
      const percent = Math.floor((scrollTop / (scrollHeight - clientHeight)) * 100)
      // The step must be more than 10: from 0 the first report comes at 11 or above, and after 11
      // the next at 22 or above.
      if (percent > told + 10) {
        const pairs = { scroll_percentage: percent }
        MarketplaceTracker.trackScroll('buyer_scroll', 'buy_truck', 'vehicle_card', pairs)
        told = percent
      }
      // At the end the count starts afresh, for trucks that are loaded below. The one pixel allows
      // for fractions in scrollTop.
      if (scrollTop + clientHeight >= scrollHeight - 1) told = 0
    }
    scroller.addEventListener('scroll', onScroll, { passive: true })
    return () => scroller.removeEventListener('scroll', onScroll)
  }, [feed])
}
