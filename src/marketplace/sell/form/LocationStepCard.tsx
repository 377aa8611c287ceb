import { LocateFixed } from 'lucide-react'
import { useState } from 'react'
import { loads } from '../../../toolkit/requestHolder'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { CurrentPositionHelper } from '../../../widgets/currentPositionHelper'
import { failureText } from '../../../widgets/LoadView'
import { SearchField, SuggestionFailure, SuggestionList } from '../../../widgets/SearchField'
import { Spinner } from '../../../widgets/Spinner'
import { ToastService } from '../../../widgets/toastService'
import { PlaceSearchUseCases } from '../../api/sellerUseCases'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { ButtonSpinner } from '../../widgets/ButtonSpinner'
import { placeOf } from '../listing/sellListingForm'
import { useSeenAboveKeyboard } from '../useSeenAboveKeyboard'
import { type StepCardProps, StepNextButton } from './StepNextButton'
import { useStepText } from './useStepText'

class PlaceSearchStore extends loads('PlaceSearch', PlaceSearchUseCases.searchPlaces) {}
class ReverseLookupStore extends loads('ReverseLookup', findOwnPlace) {}

/** The place of the phone. None when the owner has been told why there is no position. */
async function findOwnPlace(_: void, closed: AbortSignal): Promise<string | null> {
  const position = await CurrentPositionHelper.currentPosition(closed)
  return position && PlaceSearchUseCases.reverseLookup(position.lat, position.lng, closed)
}

/** Where the truck stands: a city with its state. */
export const LocationStepCard = (card: StepCardProps) => (
  <Provide
    holders={[
      [PlaceSearchStore, () => new PlaceSearchStore()],
      [ReverseLookupStore, () => new ReverseLookupStore()],
    ]}
  >
    <LocationSearchPanel {...card} />
  </Provide>
)

function LocationSearchPanel({ listing, onNext }: StepCardProps) {
  const search = useHolder(PlaceSearchStore)
  const ownPlace = useHolder(ReverseLookupStore)
  const { city, state } = listing.state.form.place
  const [place, setPlace] = useStepText(listing, 'locationSelected', city && `${city}, ${state}`)
  const [text, setText] = useState(place)
  const [query, setQuery] = useState('')

  const find = (query: string) => {
    setQuery(query)
    if (query) search.send(query)
    else search.reset()
  }
  const choose = (place: string) => {
    search.reset()
    ownPlace.reset()
    setPlace(place)
    setText(place)
  }
  useHolderListener(ownPlace, state => {
    if (state.kind === 'ReverseLookupFailed') ToastService.show(failureText(state.error))
    if (state.kind !== 'ReverseLookupLoaded' || state.data === null) return
    if (state.data) choose(state.data)
    else ToastService.show('कोई जगह नहीं मिली। कृपया अपना शहर खोजें।')
  })
  return (
    <>
      <SearchField
        aria-label="अपना शहर खोजें"
        placeholder="अपना शहर खोजें"
        minLength={2}
        value={text}
        onChanged={setText}
        onSearch={find}
        onBlur={() => setText(place)} // only a place of the list counts
      />
      <CurrentLocationRow />
      <PlaceSuggestions query={query} onPick={choose} />
      <StepNextButton
        listing={listing}
        step="locationSelected"
        card="location_card"
        fields={place !== '' && { place: placeOf(place) }}
        onNext={onNext}
      />
    </>
  )
}

function CurrentLocationRow() {
  const ownPlace = useHolder(ReverseLookupStore)
  const { kind } = useHolderState(ownPlace)
  const isSearching = kind === 'ReverseLookupLoading'
  const locate = () => {
    MarketplaceTracker.trackClick('current_location', 'vehicle_details_fetching', 'location_select')
    ownPlace.send()
  }
  return (
    <button
      type="button"
      className="semiBold-14 flex min-h-48 w-full items-center gap-8 border-b border-line text-left text-brand"
      disabled={isSearching}
      onClick={locate}
    >
      {isSearching ? <Spinner className="size-20" /> : <LocateFixed size={20} />}
      आपकी अभी की लोकेशन
    </button>
  )
}

type PlaceSuggestionsProps = { query: string; onPick: (place: string) => void }

/** The rows stay while the next ones load. */
function PlaceSuggestions({ query, onPick }: PlaceSuggestionsProps) {
  const search = useHolder(PlaceSearchStore)
  const state = useHolderState(search)
  const [places, setPlaces] = useState<string[]>([])
  useHolderListener(search, state => {
    if (state.kind === 'PlaceSearchLoaded') setPlaces(state.data)
    else if (state.kind !== 'PlaceSearchLoading') setPlaces([])
  })
  const list = useSeenAboveKeyboard(places.length > 0 ? 'places' : state.kind)
  const pick = (place: string) => {
    MarketplaceTracker.trackClick('search_click', 'vehicle_details_fetching', 'location_select')
    onPick(place)
  }
  if (state.kind === 'PlaceSearchInitial') return null
  return (
    <div ref={list}>
      {places.length > 0 ? (
        <SuggestionList
          suggestions={places}
          row={place => place}
          onPick={pick}
          className="max-h-144"
        />
      ) : state.kind === 'PlaceSearchLoading' ? (
        <ButtonSpinner />
      ) : state.kind === 'PlaceSearchFailed' ? (
        <SuggestionFailure failure={state.error} onRetry={() => search.send(query)} />
      ) : (
        <p className="regular-14 px-16 py-12 wrap-anywhere text-dim">{`“${query}” के लिए कोई परिणाम नहीं मिला`}</p>
      )}
    </div>
  )
}
