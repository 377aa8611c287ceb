/*
 * Runs the search page that the geofence screens share: suggestions while the text is empty,
 * results while there is text, and a loading view once a result has been tapped. A tapped result
 * carries just an id, so PlaceDetailController fetches its position first, and onPick is called
 * when that has loaded. The text lives in SearchPage, the requests live in three controllers, and
 * the caller's app bar and suggestions are drawn inside the same Provide so that they reach those
 * controllers.
 */
import { MapPin } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useBackKey, usePage } from '../../../toolkit/navigator'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import { SuggestionList } from '../../../widgets/SearchField'
import type { PickedPlace } from '../geofenceEditorController'
import { searchEvents } from '../geofenceEvents'
import { GeofenceRecommendationController } from './geofenceRecommendationController'
import { PlaceDetailController, PlaceSearchController } from './placeSearchControllers'

type PlaceSearchProps = {
  /** The page's top, with the field for the text. */
  appBar: (text: string, setText: (text: string) => void, back: () => void) => ReactNode
  /** What the page offers while the text is empty. */
  suggestions: ReactNode
  onPick: (place: PickedPlace) => void
  /** What the page's own arrow does; closes the page unless given. */
  onBack?: () => void
  className?: string
}

/** Finds a place by its name. */
export function PlaceSearch(props: PlaceSearchProps) {
  // SearchPage is a component of its own because it reads these controllers and so has to stand
  // below their Provide.
  return (
    <Provide
      holders={[
        [GeofenceRecommendationController, () => new GeofenceRecommendationController()],
        [PlaceSearchController, () => new PlaceSearchController()],
        [PlaceDetailController, () => new PlaceDetailController()],
      ]}
    >
      <SearchPage {...props} />
    </Provide>
  )
}

function SearchPage({ appBar, suggestions, onPick, onBack, className }: PlaceSearchProps) {
  const page = usePage()
  const [text, setText] = useState('')
  // Remembers the tapped result so that a retry asks for the same place.
  const [placeId, setPlaceId] = useState('')
  const offered = useHolder(GeofenceRecommendationController)
  // Initial and Loading both show the loading view. A failure does not: the suggestions then
  // appear without stops, and the page stays usable.
  const { kind } = useHolderState(offered)
  const detail = useHolder(PlaceDetailController)
  const picking = useHolderState(detail)
  // Loaded counts as picking too, so the results do not flash up again between onPick and the
  // change of page.
  const isPicking = picking.kind !== 'PlaceDetailInitial'
  useOpened(() => {
    searchEvents.opened()
    // Starts the recommendations as the page opens, so they may be ready before the user types.
    offered.send(undefined)
  })
  useHolderListener(detail, next => {
    if (next.kind === 'PlaceDetailLoaded') onPick(next.data)
  })
  // The first step back gives up the tapped result and returns to the list with the text kept; the
  // next one closes the page.
  useBackKey(() => (isPicking ? detail.reset() : page.close()))
  const back = () => {
    if (isPicking) detail.reset()
    else if (onBack) onBack()
    else page.close()
  }
  return (
    <PageFrame appBar={appBar(text, setText, back)} className={className}>
      <div className="grid min-h-full grid-cols-1 rounded-t-12 bg-white">
        {isPicking ? (
          <LoadView
            {...(picking.kind === 'PlaceDetailFailed' && {
              failure: picking.error,
              onRetry: () => detail.send(placeId),
            })}
          />
        ) : text ? (
          <Results
            text={text}
            onPick={id => {
              setPlaceId(id)
              detail.send(id)
            }}
          />
        ) : kind === 'GeofenceRecommendationsLoading' ||
          kind === 'GeofenceRecommendationsInitial' ? (
          <LoadView />
        ) : (
          suggestions
        )}
      </div>
    </PageFrame>
  )
}

/**
 * Shows the state of the search controller. It does not start the first search, which
 * PlaceSearchField does as the user types; it sends the text again only on a retry.
 */
function Results({ text, onPick }: { text: string; onPick: (id: string) => void }) {
  const search = useHolder(PlaceSearchController)
  const state = useHolderState(search)
  switch (state.kind) {
    case 'PlaceSearchLoading':
      return <LoadView />
    case 'PlaceSearchFailed':
      return <LoadView failure={state.error} onRetry={() => search.send(text)} />
    case 'PlaceSearchResults':
      return (
        <SuggestionList
          suggestions={state.data}
          onPick={({ id }) => onPick(id ?? '')}
          row={({ name, address }) => (
            <span className="flex items-center gap-12">
              <MapPin size={16} className="shrink-0 text-muted" aria-hidden />
              <span className="min-w-0">
                <span className="medium-16 block">{name}</span>
                <span className="regular-14 block truncate text-dim">{address}</span>
              </span>
            </span>
          )}
        />
      )
    // Before a search has run there is nothing to show, as with a single letter, which is too
    // short to search for.
    default:
      return null
  }
}
