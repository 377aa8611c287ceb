/*
 * Searches for a place and closes the page with it as the result. Typed results and suggestions
 * share one pick function, so the caller gets the same kind of answer from both. No onBack is
 * given, so the arrow closes the page without a place.
 */
import { usePage } from '../../../toolkit/navigator'
import { AppBar } from '../../../widgets/AppBar'
import type { PickedPlace } from '../geofenceEditorController'
import { GeofenceRecommendationList } from './GeofenceRecommendationList'
import { PlaceSearch } from './PlaceSearch'
import { PlaceSearchField } from './PlaceSearchField'

/** Answers the map with the place to go to. */
export function GeofenceSearchScreen() {
  const page = usePage<PickedPlace>()
  const pick = (place: PickedPlace) => page.close(place)
  return (
    <PlaceSearch
      onPick={pick}
      suggestions={<GeofenceRecommendationList onPick={pick} />}
      appBar={(text, setText, back) => (
        <>
          <AppBar onBack={back} />
          <div className="px-16 pb-16">
            <PlaceSearchField text={text} onChanged={setText} hint="Search any location" />
          </div>
        </>
      )}
    />
  )
}
