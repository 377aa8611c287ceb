import { useState } from 'react'
import { formatCompactRupees } from '../../../core/formats'
import { realText } from '../../../core/rest/kinds'
import { loads } from '../../../toolkit/requestHolder'
import { useHolder, useHolderState, useOwn } from '../../../toolkit/scope'
import { RangeSlider, type SliderRange } from '../../../widgets/Slider'
import { fetchFilterCounts } from '../../api/filterCounts'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useEachTimeShown } from '../../widgets/KeptViews'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { fullPriceRange, ofKind } from '../filters/chosenFilters'

/** How many trucks there are in the chosen range. */
class PriceCountStore extends loads('PriceCount', async (_: void, closed: AbortSignal) => {
  const [inRange] = await fetchFilterCounts('PRICE_RANGE_F', closed)
  return inRange?.count
}) {}

export function PriceRangeSection() {
  const store = useHolder(BuyerFilterStore)
  const { filters } = useHolderState(store)
  const counts = useOwn(() => new PriceCountStore())
  const counted = useHolderState(counts)
  const chosen = ofKind(filters, 'price')[0]?.range ?? fullPriceRange
  const [moved, setMoved] = useState<SliderRange>()
  const range = moved ?? chosen
  useEachTimeShown(() => counts.send())

  function release(range: SliderRange) {
    setMoved(undefined)
    MarketplaceTracker.trackClick('select_price', 'filter_screen', 'filter_value_card', {
      filter_type: 'price',
      filter_value: range.map(realText).join(' - '),
    })
    const selected = String(range) !== String(fullPriceRange)
    store.add({ kind: 'FilterToggled', filter: { kind: 'price', range }, selected })
    counts.send()
  }
  return (
    <>
      <p className="bold-18">
        {range.map(formatCompactRupees).join(' - ')}
        {counted.kind === 'PriceCountLoaded' && counted.data !== undefined && (
          <span className="font-normal">{` (${counted.data})`}</span>
        )}
      </p>
      <div className="mt-24 flex h-[45vh] max-h-320 gap-16 pb-12">
        <div className="regular-14 flex flex-col justify-between text-grey">
          <span>Max</span>
          <span>Min</span>
        </div>
        <RangeSlider
          label="कीमत की सीमा"
          vertical
          min={fullPriceRange[0]}
          max={fullPriceRange[1]}
          step={100_000}
          minDistance={300_000}
          range={range}
          onMove={setMoved}
          onRelease={release}
          tip={formatCompactRupees}
          className="text-safe"
        />
      </div>
    </>
  )
}
