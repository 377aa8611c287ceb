/*
 * Lists the cities with their truck counts, narrows them by the typed text and hands the chosen
 * one to BuyerFilterStore. The cities come from CityListStore, while the text lives in this
 * component, so typing filters the loaded list without a new request. Until the list is loaded,
 * LoadView takes its place and offers a retry after a failure.
 */
import { useState } from 'react'
import { usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import { SearchField, SuggestionList } from '../../../widgets/SearchField'
import type { CityCount } from '../../api/filters'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { NothingFound } from '../../widgets/NothingFound'
import { CityListStore } from '../cityListStore'
import { usualCity } from '../filters/buyerChoice'
import { BuyerFilterStore } from '../filters/buyerFilterStore'

/** The cities where trucks stand. */
export function LocationPickerScreen() {
  const page = usePage()
  const store = useHolder(BuyerFilterStore)
  const cities = useHolder(CityListStore)
  const state = useHolderState(cities)
  const [text, setText] = useState('')
  useOpened(() => {
    MarketplaceTracker.trackScreenView('buy_location')
    // The list is held outside this page and may have failed before it opened, so a failed load is
    // tried again here.
    if (state.kind === 'CityListFailed') cities.send()
  })

  const choose = ({ city_name, count }: CityCount) => {
    // A null city name becomes usualCity here and in the row's text, so the buyer gets the place
    // he saw.
    const location = city_name ?? usualCity
    MarketplaceTracker.trackClick('select_location', 'buy_location', '', {
      location_name: location,
      listing: count,
    })
    // The filter gets 0 for a missing count, whereas the tracker above gets the count as it came.
    store.add({ kind: 'LocationChosen', location, trucks: count ?? 0 })
    page.close()
  }
  const goBack = () => {
    MarketplaceTracker.trackBackButton('buy_location')
    page.close()
  }
  // False until the list is loaded, then an array. An empty array is truthy in JavaScript, so a
  // search without a match shows NothingFound and not LoadView. The match ignores case and outer
  // spaces: " del " finds "New Delhi". A blank text keeps the whole list, and a city without a
  // name drops out as soon as something is typed.
  const found =
    state.kind === 'CityListLoaded' &&
    state.data.filter(({ city_name }) => isNamed(city_name, text))
  return (
    <PageFrame
      appBar={
        <div className="border-b border-line pb-12">
          <AppBar onBack={goBack} />
          <SearchField
            value={text}
            onChanged={setText}
            placeholder="अपना शहर खोजें"
            className="mx-16"
          />
        </div>
      }
    >
      {found && found.length === 0 && <NothingFound />}
      {found ? (
        <SuggestionList
          suggestions={found}
          row={({ city_name, count }) => `${city_name ?? usualCity} (${count ?? 0})`}
          onPick={choose}
        />
      ) : (
        <LoadView
          failure={state.kind === 'CityListFailed' && state.error}
          onRetry={state.kind === 'CityListFailed' ? () => cities.send() : undefined}
        />
      )}
    </PageFrame>
  )
}

/** A place without a name stands for the usual one, and no text names it. */
const isNamed = (city: string | null, text: string) =>
  !text.trim() || !!city?.toLowerCase().includes(text.trim().toLowerCase())
