/*
 * Puts a strip of filter choices between cards of the buyer's list. The card's number and the
 * store's period pick which of three kinds is due, and each kind knows how to turn the loaded
 * specification into choices. A tap is reported and then goes to the store as a chosen filter.
 */
import type { ReactNode } from 'react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { RemoteImage } from '../../../widgets/RemoteImage'
import type { FilterOption, VehicleSpecOptions } from '../../api/filters'
import { MarketplaceSession } from '../../marketplaceSession'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { VehicleSpecStore } from '../../sharedStores'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import type { ChosenFilter } from '../filters/chosenFilters'

type QuickFilterKind = {
  name: string
  title: string
  /**
   * The filter goes to the store, the value to the tracker and into the React key, and the label
   * is what the buyer sees. Values should therefore differ within one strip.
   */
  options: (spec: VehicleSpecOptions) => { filter: ChosenFilter; value: string; label: ReactNode }[]
}

const bodies: QuickFilterKind = {
  name: 'body',
  title: 'ट्रक की बॉडी चुनें',
  options: spec =>
    spec['body-types'].map(option => ({
      filter: { kind: 'body', ...keyed(option) },
      value: option.text ?? '',
      label: (
        <span className="flex flex-col items-center">
          <RemoteImage address={option.logoUrl ?? ''} alt="" width={59} height={42} />
          {option.text}
        </span>
      ),
    })),
}
const fuels: QuickFilterKind = {
  name: 'fuel',
  title: 'ईंधन प्रकार चुनें',
  options: spec =>
    spec['fuel-types'].map(option => ({
      filter: { kind: 'fuel', ...keyed(option) },
      value: option.text ?? '',
      label: option.text,
    })),
}
const lengths: QuickFilterKind = {
  name: 'length',
  title: 'ट्रक की लम्बाई चुनें',
  // Lengths come as plain numbers, so the filter holds only a text: 20 gives '20' for the store
  // and '20 ft' for the buyer.
  options: spec =>
    spec.len.map(feet => ({
      filter: { kind: 'length', text: String(feet) },
      value: String(feet),
      label: `${feet} ft`,
    })),
}

/**
 * Fills a missing key or text with an empty string. The tables above can use it before this line
 * because their functions run only when a strip is drawn.
 */
const keyed = ({ key, text }: FilterOption) => ({ key: key ?? '', text: text ?? '' })

/** Asks the buyer for one more wish, after every so many cards. */
export function QuickFilter({ after }: { after: number }) {
  const { listBreakerPeriod } = useHolderState(
    useHolder(BuyerFilterStore),
    (next, previous) => next.listBreakerPeriod !== previous.listBreakerPeriod,
  )
  const kind = quickFilterAfter(after, listBreakerPeriod)
  return kind && MarketplaceSession.isListBreaker ? <OptionStrip kind={kind} /> : null
}

/**
 * With a period of 5, card 5 gives bodies, 10 fuels, 15 lengths, 20 fuels, 25 bodies and 30
 * lengths. The longest step must be tested first, since 30 divides by 10 and 5 too. A period of 0
 * gives NaN in each test, so no strip.
 */
function quickFilterAfter(card: number, period: number): QuickFilterKind | undefined {
  if (card % (3 * period) === 0) return lengths
  if (card % (2 * period) === 0) return fuels
  return card % period === 0 ? bodies : undefined
}

function OptionStrip({ kind }: { kind: QuickFilterKind }) {
  const store = useHolder(BuyerFilterStore)
  const specification = useHolder(VehicleSpecStore)
  const spec = useHolderState(specification)
  // A specification that failed earlier is asked for again when a strip opens.
  useOpened(() => {
    if (spec.kind === 'VehicleSpecFailed') specification.send()
  })
  // While it loads or after a failure the strip takes no room. The return comes after the hooks,
  // whose order React needs to be the same each time.
  if (spec.kind !== 'VehicleSpecLoaded') return null

  // It sends selected as true at each tap, so a strip asks for a filter and does not ask to remove
  // one.
  const choose = (filter: ChosenFilter, value: string) => {
    MarketplaceTracker.trackClick('filter_click_buy_sell', 'buy_truck', 'filter_card', {
      filter_type: kind.name,
      filter_value: value,
    })
    store.add({ kind: 'FilterToggled', filter, selected: true })
  }
  // The negative margin cancels the side padding of FeedCard, so the strip reaches both edges.
  return (
    <section className="-mx-16 mt-16 bg-brand-soft py-12">
      <h3 className="medium-16 px-16">{kind.title}</h3>
      <div className="no-scrollbar flex gap-8 overflow-x-auto px-16 pt-8">
        {kind.options(spec.data).map(({ filter, value, label }) => (
          <button
            key={value}
            type="button"
            className="medium-14 min-h-44 shrink-0 rounded-8 border border-line bg-white px-16 py-8 whitespace-nowrap"
            onClick={() => choose(filter, value)}
          >
            {label}
          </button>
        ))}
      </div>
    </section>
  )
}
