/*
 * Shows the owner's listings under a heading for each day, the earliest day first. The data comes
 * from SellerListingsController through the scope: the list draws the state it finds there and
 * sends an event only to try again after a failure.
 */
import { formatDateText } from '../../../core/dateTexts'
import { usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { EmptyView } from '../../../widgets/EmptyView'
import { LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import type { SellerOrder } from '../../api/sellerListings'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { SellerListingsController } from '../sellerListingsController'
import { SellerListingCard } from './SellerListingCard'

const SCREEN = 'all_vehicle_list'

/** All trucks that the owner offers, by the day he began to. */
export function YourListingsScreen() {
  const page = usePage()
  useOpened(() => MarketplaceTracker.trackScreenView(SCREEN))
  const goBack = () => {
    MarketplaceTracker.trackBackButton(SCREEN)
    page.close()
  }
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar
          title={<span className="medium-16">Your listings</span>}
          onBack={goBack}
          className="bg-line"
        />
      }
    >
      <Listings />
    </PageFrame>
  )
}

/**
 * Checks in a fixed order: a failure takes the whole place, even if orders are known; then comes
 * the empty list, then the cards. Known orders stay on show during a reload.
 */
function Listings() {
  const listings = useHolder(SellerListingsController)
  const state = useHolderState(listings)
  if (state.kind === 'SellerListingsFailed')
    return (
      <LoadView
        failure={state.error}
        onRetry={() => listings.add({ kind: 'LoadSellerListings' })}
      />
    )
  // An empty list means that nothing is for sale only once loading is done; before that it means
  // waiting.
  if (state.orders.length === 0)
    return state.kind === 'SellerListingsLoaded' ? (
      <EmptyView title="आपका कोई ट्रक बिक्री पर नहीं है" />
    ) : (
      <LoadView />
    )
  return (
    <div className="flex flex-col gap-16 px-16 py-26">
      {byDay(state.orders).map(([day, orders]) => (
        <section key={day} className="flex flex-col gap-16">
          {day && <h2 className="medium-14">{day}</h2>}
          {orders.map(order => (
            <SellerListingCard key={order.order_id} listing={order} screen={SCREEN} />
          ))}
        </section>
      ))}
    </div>
  )
}

/** The oldest first. */
function byDay(orders: readonly SellerOrder[]): [day: string, SellerOrder[]][] {
  const dayOf = ({ created_at }: SellerOrder, pattern: string) =>
    formatDateText(created_at, 'dd-MM-yyyy', pattern)
  // Year first, so that the order of the texts is the order of the dates: '2023-12-15' comes
  // before '2024-01-02', while '15-12-2023' would come after '02-01-2024'.
  const sortKey = (order: SellerOrder) => dayOf(order, 'yyyy-MM-dd')
  const days = new Map<string, SellerOrder[]>()
  // `toSorted` makes a copy, so the controller's own list keeps its order.
  for (const order of orders.toSorted((a, b) => sortKey(a).localeCompare(sortKey(b)))) {
    const day = dayOf(order, 'd - MMMM - yyyy')
    days.set(day, [...(days.get(day) ?? []), order])
  }
  // A Map gives its entries in the order they were added, so the days come out sorted too.
  return [...days]
}
