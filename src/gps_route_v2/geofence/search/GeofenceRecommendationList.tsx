/*
 * Lists the recommended stops together with a row for the phone's own position, and hands either
 * kind to onPick as the same sort of place. The stops come from a GeofenceRecommendationController
 * provided further up, which this list reads but does not start. The position row does its own
 * work: it reads the position, then looks up the address, and picks only when both are there.
 */
import { ChevronRight, LocateFixed, MapPin } from 'lucide-react'
import { useRef, useState } from 'react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CurrentPositionHelper } from '../../../widgets/currentPositionHelper'
import { Spinner } from '../../../widgets/Spinner'
import { showSnackBar } from '../../../widgets/snackBar'
import { addressAt, type PickedPlace } from '../geofenceEditorController'
import { suggestionEvents } from '../geofenceEvents'
import {
  GeofenceRecommendationController,
  type Suggestion,
} from './geofenceRecommendationController'

type GeofenceRecommendationListProps = {
  /** In the panel of the map, not on a search screen. */
  inPanel?: boolean
  title?: string
  /** Puts the phone's own place after the suggestions. */
  positionLast?: boolean
  onPick: (place: PickedPlace) => void
}

/** Places to choose from: where trucks often stop, and where the phone is. */
export function GeofenceRecommendationList({
  inPanel = false,
  title = 'Your vehicle’s frequent stops',
  positionLast = false,
  onPick,
}: GeofenceRecommendationListProps) {
  const state = useHolderState(useHolder(GeofenceRecommendationController))
  // While loading or after a failure there are no suggestions: the heading goes too and the
  // current location row remains.
  const suggestions = state.kind === 'GeofenceRecommendationsLoaded' ? state.data : []
  const events = suggestionEvents(inPanel)
  // PlaceSearch mounts its suggestions only after loading has ended, so the number is already
  // known here. An empty list is not reported as shown.
  useOpened(() => {
    if (suggestions.length > 0) events.shown(suggestions.length)
  })
  // Built once and placed before or after the list, depending on positionLast.
  const position = <CurrentLocationRow onTap={events.positionPicked} onPick={onPick} />
  return (
    <div className="px-16 pb-16">
      {inPanel && <div className="mx-auto mt-8 h-4 w-40 rounded-full bg-outline" />}
      {suggestions.length > 0 && <h2 className="medium-16 pt-16 pb-4">{title}</h2>}
      {!positionLast && position}
      <ul>
        {suggestions.map((suggestion, i) => (
          <li key={suggestion.recommendationId ?? `place ${i}`} className="border-b border-line">
            <SuggestionRow
              suggestion={suggestion}
              hasArrow={inPanel}
              onTap={() => {
                // Ranks count from one: the first suggestion has index 0 and is reported as 1.
                events.picked(i + 1)
                const { position, address, recommendationId } = suggestion
                // The stop's name is left behind; the map gets position, address and the id of the
                // recommendation.
                onPick({ position, address, recommendationId })
              }}
            />
          </li>
        ))}
      </ul>
      {positionLast && position}
    </div>
  )
}

type SuggestionRowProps = { suggestion: Suggestion; hasArrow: boolean; onTap: () => void }

function SuggestionRow({ suggestion, hasArrow, onTap }: SuggestionRowProps) {
  // The text column needs min-w-0: without it a long name would widen the flex item instead of
  // being cut, and push the arrow out.
  return (
    <AppButton
      className="min-h-64 w-full justify-start gap-12 py-8 text-left text-ink"
      onTap={onTap}
    >
      <MapPin size={18} className="shrink-0 text-brand" aria-hidden />
      <span className="min-w-0 grow">
        <span className="medium-16 block truncate">{suggestion.name}</span>
        <span className="regular-14 block truncate text-dim">{suggestion.address}</span>
      </span>
      {hasArrow && <ChevronRight size={18} className="shrink-0 text-muted" aria-hidden />}
    </AppButton>
  )
}

/**
 * onTap reports the tap at once, while onPick follows later and may not come at all.
 */
type CurrentLocationRowProps = { onTap: () => void; onPick: (place: PickedPlace) => void }

function CurrentLocationRow({ onTap, onPick }: CurrentLocationRowProps) {
  const [isReading, setReading] = useState(false)
  const left = useRef(new AbortController())
  // Leaving aborts the signal shared by the position reading and the address lookup, so neither
  // goes on for a row that is gone.
  useOpened(() => () => left.current.abort())
  const pick = async () => {
    // A second tap during a reading would start another one and could pick twice.
    if (isReading) return
    onTap()
    const { signal } = left.current
    setReading(true)
    const position = await CurrentPositionHelper.currentPosition(signal)
    // A failed lookup becomes undefined, which the check below tells apart from an empty address:
    // an empty string still goes on to onPick.
    const address = position ? await addressAt(position, signal).catch(() => {}) : undefined
    setReading(false)
    // Checked before the address, because an aborted lookup also leaves it undefined and would
    // otherwise show the message on a page already left.
    if (!position || signal.aborted) return
    if (address === undefined) return showSnackBar('The address of your location was not found')
    onPick({ position, address })
  }
  return (
    <AppButton
      className="medium-16 min-h-48 w-full justify-start gap-12 border-b border-line text-left text-brand"
      onTap={pick}
    >
      {isReading ? (
        <Spinner className="size-18 text-brand" />
      ) : (
        <LocateFixed size={18} aria-hidden />
      )}
      Your current location
    </AppButton>
  )
}
