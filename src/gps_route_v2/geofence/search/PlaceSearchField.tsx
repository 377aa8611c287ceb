/*
 * Passes typed text to the page and drives the search controller from it. A change of text also
 * resets the place detail, so the page leaves its loading view and shows results again, and an
 * emptied search is reset rather than sent.
 */
import { useHolder } from '../../../toolkit/scope'
import { SearchField } from '../../../widgets/SearchField'
import { searchEvents } from '../geofenceEvents'
import { PlaceDetailController, PlaceSearchController } from './placeSearchControllers'

type PlaceSearchFieldProps = { text: string; onChanged: (text: string) => void; hint: string }

/** Searches with every letter, from the second one on. */
export function PlaceSearchField({ text, onChanged, hint }: PlaceSearchFieldProps) {
  // Both controllers come from PlaceSearch, so this field has to be drawn inside its Provide.
  const search = useHolder(PlaceSearchController)
  const detail = useHolder(PlaceDetailController)
  return (
    <SearchField
      aria-label={hint}
      placeholder={hint}
      value={text}
      minLength={2}
      quietMs={0}
      className="bg-white"
      onClick={searchEvents.fieldTapped}
      onChanged={typed => {
        detail.reset() // the owner wants another place
        onChanged(typed)
      }}
      onSearch={wanted => (wanted ? search.send(wanted) : search.reset())}
    />
  )
}
