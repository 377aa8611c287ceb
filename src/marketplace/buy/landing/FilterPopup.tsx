import { X } from 'lucide-react'
import { useEffect, useEffectEvent } from 'react'
import { useBackKey, useOnTop } from '../../../toolkit/navigator'
import { useHolder, useHolderState, useOwn } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { LoadView } from '../../../widgets/LoadView'
import type { FilterKind } from '../../api/filters'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { type CountedOption, FilterCountStore } from '../filters/filterOptions'

const titles: Partial<Record<FilterKind, { name: string; title: string }>> = {
  FUEL_F: { name: 'fuel', title: 'ईंधन प्रकार चुनें' },
  GVW_F: { name: 'gvw', title: 'ट्रक का GVW चुनें' },
  BODY_F: { name: 'body', title: 'ट्रक की बॉडी चुनें' },
  VEHICLE_LENGTH_F: { name: 'length', title: 'ट्रक की लम्बाई चुनें' },
}

type FilterPopupProps = { kind: FilterKind; onClose: () => void }

/** The choices of one filter, over the trucks. The first tap sets it; whatever else the buyer turns to folds it. */
export function FilterPopup({ kind, onClose }: FilterPopupProps) {
  const store = useHolder(BuyerFilterStore)
  const counts = useOwn(() => new FilterCountStore())
  const state = useHolderState(counts)
  const { name, title } = titles[kind]!
  const isOnTop = useOnTop()
  const fold = useEffectEvent(onClose)
  useEffect(() => {
    if (!isOnTop) fold()
  }, [isOnTop])
  useBackKey(onClose)
  useOpened(() => {
    MarketplaceTracker.trackView('filter_pop_up', 'buy_truck', 'top_nav', { filter_type: name })
    counts.send(kind)
  })
  function choose({ filter, text }: CountedOption) {
    MarketplaceTracker.trackClick('select_filter', 'buy_truck', 'filter_pop_up', {
      filter_type: name,
      filter_value: text,
    })
    store.add({ kind: 'FilterToggled', filter, selected: true })
    onClose()
  }
  return (
    <section className="absolute inset-x-16 top-0 rounded-8 bg-brand-soft py-12 shadow-floating">
      <h2 className="medium-14 px-12 pr-48">{title}</h2>
      <button
        type="button"
        aria-label="Close"
        className="absolute top-0 right-0 flex size-44 items-center justify-center"
        onClick={onClose}
      >
        <X size={18} />
      </button>
      {state.kind === 'FilterCountsLoaded' ? (
        <div className="no-scrollbar flex gap-8 overflow-x-auto px-12 pt-8">
          {state.data.map(option => (
            <button
              key={option.text}
              type="button"
              className="medium-14 min-h-44 shrink-0 rounded-8 bg-white px-16 whitespace-nowrap shadow-[0_1px_3px_rgb(0_0_0/20%)]"
              onClick={() => choose(option)}
            >
              {chipLabel(option)}
            </button>
          ))}
        </div>
      ) : (
        <LoadView
          failure={state.kind === 'FilterCountsFailed' && state.error}
          onRetry={state.kind === 'FilterCountsFailed' ? () => counts.send(kind) : undefined}
        />
      )}
    </section>
  )
}

function chipLabel({ filter, text }: CountedOption): string {
  if (filter.kind !== 'length') return text
  return filter.text === '-1' ? 'अन्य' : `${text}ft`
}
