import type { ReactNode } from 'react'
import { useHolder, useHolderState, useOwn } from '../../../toolkit/scope'
import type { FilterKind } from '../../api/filters'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { isChosen } from '../filters/chosenFilters'
import { type CountedOption, FilterCountStore } from '../filters/filterOptions'
import { Recounted } from './Recounted'

type FilterCountsProps = {
  kind: FilterKind
  /** How events name the filter. */
  eventName: string
  children: (option: CountedOption, isOn: boolean, onToggle: () => void) => ReactNode
}

/** The choices of a filter. */
export function FilterCounts({ kind, eventName, children }: FilterCountsProps) {
  const store = useHolder(BuyerFilterStore)
  const { filters } = useHolderState(store)
  const counts = useOwn(() => new FilterCountStore())
  const state = useHolderState(counts)
  const row = (option: CountedOption) => {
    const isOn = isChosen(filters, option.filter)
    return children(option, isOn, () => {
      trackCheckbox(!isOn, eventName, eventValue(option))
      store.add({ kind: 'FilterToggled', filter: option.filter, selected: !isOn })
    })
  }
  return (
    <Recounted state={state} onAsk={() => counts.send(kind)}>
      {options => options.map(row)}
    </Recounted>
  )
}

export const trackCheckbox = (isOn: boolean, filter: string, value: string): void =>
  MarketplaceTracker.trackClick(
    isOn ? 'select_checkbox' : 'unselect_checkbox',
    'filter_screen',
    'filter_value_card',
    { filter_type: filter, filter_value: value },
  )

const eventValue = ({ filter, text }: CountedOption) => (filter.kind === 'fuel' ? filter.key : text)
