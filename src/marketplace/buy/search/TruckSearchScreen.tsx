/*
 * Finds trucks by a typed text or a trending search. The outer component provides the two request
 * stores, and the inner one owns the text and decides which list is shown. Both lists report a tap
 * through the same callback, which saves the search, closes the page and passes the choice to
 * BuyerFilterStore.
 */
import { TrendingUp } from 'lucide-react'
import { useState } from 'react'
import { usePage } from '../../../toolkit/navigator'
import { Provide, useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import { SearchField, SuggestionList } from '../../../widgets/SearchField'
import { TruckSearchUseCases } from '../../api/buyerUseCases'
import type { SearchSuggestionsData } from '../../api/search'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { NOTHING_FOUND, NothingFound } from '../../widgets/NothingFound'
import type { TruckSearchFilerModel } from '../filters/buyerChoice'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { SearchQueryStore, TrendingSearchStore } from './searchStores'

/** Shorter texts propose nothing. */
const LEAST_LETTERS = 3
/**
 * In milliseconds, handed to SearchField together with the least length.
 */
const QUIET_MS = 500

/**
 * Kept apart from Search because the holders must be provided above the component that looks them
 * up.
 */
export function TruckSearchScreen() {
  return (
    <Provide
      holders={[
        [SearchQueryStore, () => new SearchQueryStore()],
        [TrendingSearchStore, () => new TrendingSearchStore()],
      ]}
    >
      <Search />
    </Provide>
  )
}

/**
 * Takes the whole list and not just the picked entry, so that the position can be stored along
 * with the total.
 */
type Pick = (
  suggestions: SearchSuggestionsData[],
  index: number,
  searchType: TruckSearchFilerModel['searchType'],
) => void

function Search() {
  const page = usePage()
  const store = useHolder(BuyerFilterStore)
  const suggestions = useHolder(SearchQueryStore)
  const trending = useHolder(TrendingSearchStore)
  const [text, setText] = useState('')
  // Requested on opening, as the text starts empty and the chips are what shows first.
  useOpened(() => trending.send())

  const pick: Pick = (all, index, searchType) => {
    // The index must belong to the list passed with it; the ! merely quiets the compiler and
    // checks nothing.
    const picked = all[index]!
    // Not awaited, so the page closes without waiting for the history to be saved.
    void TruckSearchUseCases.saveSearchHistory(picked, text)
    page.close()
    // The index counts from zero: the third of 8 suggestions gives index 2 and total 8. The typed
    // text is kept as searchKey beside the suggestion's own text, and may be empty or short after
    // a tap on a trending chip.
    store.add({
      kind: 'SearchChosen',
      search: {
        filterQuery: picked.filterQuery,
        searchSuggestionText: picked.autoSuggestionText,
        searchKey: text,
        searchType,
        index: { index, total: all.length },
      },
    })
  }
  const goBack = () => {
    MarketplaceTracker.trackBackButton('buy_search', text)
    page.close()
  }
  return (
    <PageFrame
      appBar={
        <div className="border-b border-line pb-12">
          <AppBar onBack={goBack} />
          <SearchField
            autoFocus
            value={text}
            onChanged={setText}
            onSearch={typed => (typed ? suggestions.send(typed) : suggestions.reset())}
            minLength={LEAST_LETTERS}
            quietMs={QUIET_MS}
            placeholder="ट्रक सर्च करें"
            className="mx-16"
          />
        </div>
      }
    >
      {text.trim().length < LEAST_LETTERS ? (
        <TrendingSearchChips onPick={pick} />
      ) : (
        <Suggestions text={text} onPick={pick} />
      )}
    </PageFrame>
  )
}

/**
 * Shows nothing while loading, after a failure or for an empty list, so trouble with the trending
 * searches never hides the search field. The suggestion's text serves as the React key and has to
 * be unique within the list.
 */
function TrendingSearchChips({ onPick }: { onPick: Pick }) {
  const state = useHolderState(useHolder(TrendingSearchStore))
  if (state.kind !== 'TrendingSearchesLoaded' || state.data.length === 0) return null
  return (
    <section className="p-16">
      <h2 className="medium-14 text-grey">लोकप्रिय सर्च</h2>
      <div className="mt-8 flex flex-wrap gap-8">
        {state.data.map(({ autoSuggestionText }, i) => (
          <button
            key={autoSuggestionText}
            type="button"
            className="regular-14 flex min-h-44 items-center gap-8 rounded-full border border-line px-16"
            onClick={() => onPick(state.data, i, 'trending')}
          >
            <TrendingUp size={16} className="text-muted" />
            {autoSuggestionText}
          </button>
        ))}
      </div>
    </section>
  )
}

/**
 * Needs the typed text just for the retry, which sends it again. The rows come from the store's
 * state, so the index that SuggestionList reports fits the data passed on.
 */
function Suggestions({ text, onPick }: { text: string; onPick: Pick }) {
  const store = useHolder(SearchQueryStore)
  const state = useHolderState(store)
  if (state.kind === 'SearchSuggestionsLoaded' && state.data.length > 0)
    return (
      <SuggestionList
        suggestions={state.data}
        row={({ autoSuggestionText }) => autoSuggestionText}
        onPick={(_, index) => onPick(state.data, index, 'typeAhead')}
      />
    )
  // Loaded but empty, as the filled list has returned above.
  if (state.kind === 'SearchSuggestionsLoaded') return <NothingFound />
  // False while no failure is known, which leaves LoadView without a retry.
  const failure = state.kind === 'SearchSuggestionsFailed' && state.error
  return (
    <LoadView
      failure={failure}
      message={NOTHING_FOUND}
      onRetry={failure ? () => store.send(text) : undefined}
    />
  )
}
