import { useEffect, useRef, useState } from 'react'
import { loads } from '../../toolkit/requestHolder'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import { SearchField, SuggestionFailure, SuggestionList } from '../../widgets/SearchField'
import { PlaceSearchApi, type StateCityPlace } from '../api/entries'

class PlaceSearchController extends loads('PlaceSearch', PlaceSearchApi.searchPlaces) {}

type PlaceSearchFieldProps = {
  hint: string
  /** The chosen one. Other text in the field is no place, and goes when the owner leaves it. */
  place: string | null
  onChosen: (place: string | null) => void
  onTap: () => void
}

export function PlaceSearchField({ hint, place, onChosen, onTap }: PlaceSearchFieldProps) {
  const places = useOwn(() => new PlaceSearchController())
  const state = useHolderState(places)
  const [text, setText] = useState(place ?? '')
  const [suggestions, setSuggestions] = useState<StateCityPlace[]>([])
  useHolderListener(places, state => {
    if (state.kind === 'PlaceSearchLoaded' && state.data.length > 0) setSuggestions(state.data)
  })
  const view = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // The phone's keyboard leaves little room below the field.
    if (suggestions.length > 0) view.current!.scrollIntoView({ block: 'nearest' })
  }, [suggestions])
  function choose(place: string | null) {
    places.reset()
    setText(place ?? '')
    onChosen(place)
  }
  return (
    <div ref={view} className="min-w-0 grow">
      <SearchField
        aria-label={hint}
        placeholder={hint}
        leading={null}
        minLength={3}
        value={text}
        className={`regular-16 min-h-48 border-line ${text === place ? 'font-medium text-success' : ''}`}
        onClick={onTap}
        onChanged={text => (text ? setText(text) : choose(null))}
        onSearch={text => (text ? places.send(text) : places.reset())}
        onBlur={() => text !== (place ?? '') && choose(null)}
      />
      {state.kind === 'PlaceSearchFailed' ? (
        <SuggestionFailure failure={state.error} onRetry={() => places.send(text)} />
      ) : (
        suggestions.length > 0 && (
          <SuggestionList
            suggestions={suggestions}
            row={({ name }) => name}
            className="max-h-200 pb-16"
            onPick={({ name }) => {
              choose(name)
              setSuggestions([])
            }}
          />
        )
      )}
    </div>
  )
}
