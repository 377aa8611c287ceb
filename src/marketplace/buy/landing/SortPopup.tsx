/*
 * Lets the buyer pick, clear and confirm a truck order in a bottom sheet. The sheet keeps no
 * choice of its own: taps become events to BuyerFilterStore, and the order that comes back in the
 * store's state decides which row is marked. Picking and clearing leave the sheet open, while
 * confirming also closes it.
 */
import { usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { RadioGroup, RadioRow } from '../../../widgets/choiceRows'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { type SortOrder, sortOrders } from '../filters/buyerChoice'
import { BuyerFilterStore } from '../filters/buyerFilterStore'

const track = (event: string, pairs?: Record<string, string>) =>
  MarketplaceTracker.trackClick(event, 'buy_truck', 'sort_pop_up', pairs)

/** The order of the trucks. It counts once it is confirmed. */
export function SortPopup() {
  const page = usePage()
  const store = useHolder(BuyerFilterStore)
  const { sort } = useHolderState(store)
  // The order object itself goes to the store, since the rows below compare with ===. An equal
  // copy coming back in the state would leave all rows unmarked.
  const choose = (order: SortOrder) => {
    track('radio_btn', { sort_type: order.label })
    store.add({ kind: 'SortOptionPicked', sort: order })
  }
  const clear = () => {
    track('reset_btn')
    store.add({ kind: 'SortCleared' })
  }
  const confirm = () => {
    track('confirm_btn')
    // Carries no order, because the choice reached the store with the earlier SortOptionPicked.
    store.add({ kind: 'SortApplied' })
    page.close()
  }
  return (
    <CloseableBottomSheet>
      <div className="p-16">
        <h2 className="semiBold-18">क्रम</h2>
        <RadioGroup label="क्रम" className="divide-y divide-line">
          {sortOrders.map(order => (
            <RadioRow
              key={order.label}
              chosen={order === sort}
              onChoose={() => choose(order)}
              className="regular-16 flex-row-reverse"
            >
              {order.label}
            </RadioRow>
          ))}
        </RadioGroup>
        <div className="mt-16 flex gap-12">
          {sort && <AppButton.outlined label="क्लियर करें" onTap={clear} className="semiBold-16" />}
          <AppButton.filled label="कन्फर्म करें" onTap={confirm} className="semiBold-16" />
        </div>
      </div>
    </CloseableBottomSheet>
  )
}
