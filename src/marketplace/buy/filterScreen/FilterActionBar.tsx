import { usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { BuyerFilterStore } from '../filters/buyerFilterStore'

/** Clears all filters, or shows the trucks that they leave. */
export function FilterActionBar({ onCleared }: { onCleared: () => void }) {
  const page = usePage()
  const store = useHolder(BuyerFilterStore)
  const { kind, listingCount } = useHolderState(store)
  const clear = () => {
    MarketplaceTracker.trackClick('reset_btn', 'filter_screen', 'filter_value_card')
    store.add({ kind: 'FiltersCleared', alsoClearSearch: true })
    onCleared()
  }
  const show = () => {
    page.close()
    store.add({ kind: 'FiltersApplied' })
  }
  const labels = {
    BuyerFilterLoading: 'Loading',
    BuyerFilterLoaded: `${listingCount} ट्रक दिखाएँ`,
    BuyerFilterFailed: 'ट्रक दिखाएँ',
  }
  return (
    <footer className="flex shrink-0 gap-12 border-t border-line p-12">
      <AppButton.outlined label="क्लियर करें" onTap={clear} />
      <AppButton.filled label={labels[kind]} onTap={show} />
    </footer>
  )
}
