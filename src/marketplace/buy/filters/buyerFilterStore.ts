import { answerOf, RestError } from '../../../core/rest/apiResult'
import { StateHolder } from '../../../toolkit/stateHolder'
import { PagingController } from '../../../widgets/pagingController'
import { showSnackBar } from '../../../widgets/snackBar'
import { setLastListingQuery } from '../../api/filterCounts'
import type { ListingCard, ListingPage } from '../../api/listings'
import { BuyerRepository } from '../../api/repositories'
import {
  type BuyerChoice,
  resultTypeOf,
  type SortOrder,
  type TruckSearchFilerModel,
  usualCity,
} from './buyerChoice'
import { buyerPreferencesOf } from './buyerPreferences'
import { type ChosenFilter, withFilter, withoutFilter } from './chosenFilters'
import { trackFilteredList, trackFiltersApplied, trackSeeOtherTrucks } from './filterEvents'
import { listingQuery } from './listingQuery'

export type BuyerFilterEvent =
  /** Sets a filter, or takes it back. */
  | { kind: 'FilterToggled'; filter: ChosenFilter; selected: boolean }
  /** Another city, with all trucks that stand there. */
  | { kind: 'LocationChosen'; location: string; trucks: number }
  /** Counts from the next time that trucks are loaded. */
  | { kind: 'SortOptionPicked'; sort: SortOrder }
  | { kind: 'SortApplied' | 'SortCleared' }
  | { kind: 'SearchChosen'; search: TruckSearchFilerModel }
  | { kind: 'FiltersCleared'; alsoClearSearch: boolean }
  /** The buyer gives up a choice that nothing fits. */
  | { kind: 'SeeOtherTrucksRequested' }
  /** The buyer is done with the filter screen. */
  | { kind: 'FiltersApplied' }
  /** The buyer followed a notification about trucks. What he has chosen stays. */
  | { kind: 'BuyerListingNotified' }

export type BuyerFilterState = BuyerChoice & {
  kind: 'BuyerFilterLoading' | 'BuyerFilterLoaded' | 'BuyerFilterFailed'
  /** How many trucks fit, once they are loaded. */
  listingCount: number
  /** How many there are without filters and search. */
  unfilteredTotal: number
  banners: readonly string[]
  /** How many cards lie between two quick filters. */
  listBreakerPeriod: number
}

/** The trucks for sale that the buyer sees, and all that he chose them by. The newest choice wins. */
export class BuyerFilterStore extends StateHolder<BuyerFilterEvent, BuyerFilterState> {
  readonly listings = new PagingController<ListingCard>(
    (page, signal) => this.#fetchPage(page, signal),
    ({ order_id }) => order_id,
  )
  /** The brands that the buyer looks for. It stays while he sees to other filters. */
  brandSearchText = ''
  /** Further pages go on with what the first one asked for. */
  #asked!: BuyerChoice

  constructor() {
    super({
      kind: 'BuyerFilterLoading',
      filters: [],
      location: usualCity,
      listingCount: 0,
      unfilteredTotal: 0,
      banners: [],
      listBreakerPeriod: 2,
    })
    this.add({ kind: 'SortApplied' })
  }

  protected async onEvent(event: BuyerFilterEvent) {
    const { filters } = this.state
    switch (event.kind) {
      case 'FilterToggled': {
        const change = event.selected ? withFilter : withoutFilter
        return this.#choose({ filters: change(filters, event.filter) })
      }
      case 'LocationChosen':
        return this.#choose({ location: event.location, unfilteredTotal: event.trucks })
      case 'SortOptionPicked':
        return this.emit({ ...this.state, sort: event.sort })
      case 'SortApplied':
        return this.#choose({})
      case 'SortCleared':
        return this.#choose({ sort: undefined })
      case 'SearchChosen':
        return this.#clear({ search: event.search })
      case 'FiltersCleared':
        return this.#clear(event.alsoClearSearch ? { search: undefined } : {})
      case 'SeeOtherTrucksRequested':
        trackSeeOtherTrucks(filters)
        return this.#clear({ search: undefined })
      case 'FiltersApplied':
        trackFiltersApplied(this.state)
        if (this.state.kind === 'BuyerFilterFailed') void this.listings.loadNext()
        await BuyerRepository.saveBuyerPreferences(buyerPreferencesOf(filters))
        return
      case 'BuyerListingNotified':
        await BuyerRepository.fetchBuyerPreferences()
    }
  }

  #clear(change: Partial<BuyerChoice>) {
    this.brandSearchText = ''
    this.#choose({ filters: [], ...change })
  }

  #choose(change: Partial<BuyerFilterState>) {
    const state: BuyerFilterState = { ...this.state, ...change, kind: 'BuyerFilterLoading' }
    setLastListingQuery(listingQuery(state, 0)) // who counts next counts for this choice
    this.emit(state)
    this.listings.ask((page, signal) => this.#fetchPage(page, signal))
    void this.listings.loadNext()
  }

  async #fetchPage(page: number, signal: AbortSignal) {
    const asked = page === 0 ? this.state : this.#asked
    const query = listingQuery(asked, page)
    setLastListingQuery(query)
    if (this.state.kind === 'BuyerFilterFailed')
      this.emit({ ...this.state, kind: 'BuyerFilterLoading' })
    try {
      const answer = answerOf(await BuyerRepository.fetchListings(query, { signal }))
      signal.throwIfAborted()
      this.#asked = asked
      this.#take(answer, page)
      return answer.trucks
    } catch (error) {
      if (!signal.aborted) this.#fail(error)
      throw error
    }
  }

  #take(answer: ListingPage, page: number) {
    const isEmpty = page === 0 && answer.trucks.rows.length === 0
    const count = isEmpty ? 0 : answer.count
    const isUnfiltered = resultTypeOf(this.state) === 'none'
    this.emit({
      ...this.state,
      kind: 'BuyerFilterLoaded',
      listingCount: count,
      unfilteredTotal: isUnfiltered ? count : this.state.unfilteredTotal,
      banners: answer.banners_List,
      listBreakerPeriod: answer.show_line_breaker_count ?? 2,
    })
    trackFilteredList(this.state, page)
  }

  /** A choice that the service answers with nonsense is given up. */
  #fail(error: unknown) {
    if (this.state.kind !== 'BuyerFilterLoading') return
    this.emit({ ...this.state, kind: 'BuyerFilterFailed' })
    if (error instanceof RestError || resultTypeOf(this.state) === 'none') return
    showSnackBar('Some error occurred.')
    this.#clear({ search: undefined })
  }

  override close() {
    this.listings.close()
    super.close()
  }
}
