/*
 * Lets the user find a place for a new geofence by text or from suggestions. Both ways end in the
 * same pick function, and isFlowEntry decides where that leads: on to the map screen, or back to
 * the page that asked. PlaceSearch does the searching; this screen supplies the bar, the
 * suggestions and the outcome.
 */
import { useNavigator, usePage } from '../../../toolkit/navigator'
import { AppBar } from '../../../widgets/AppBar'
import { useTrackingRoutes } from '../../routes'
import { KnowGeofenceLink } from '../GeofenceTitle'
import type { PickedPlace } from '../geofenceEditorController'
import { searchEvents } from '../geofenceEvents'
import { newFence } from '../geofenceFlow'
import { GeofenceRecommendationList } from './GeofenceRecommendationList'
import { PlaceSearch } from './PlaceSearch'
import { PlaceSearchField } from './PlaceSearchField'

/** Leads on to the map with the chosen place, or answers the map that has asked. */
export function GeofenceNewSearchScreen({ isFlowEntry }: { isFlowEntry: boolean }) {
  const page = usePage<PickedPlace>()
  const navigator = useNavigator()
  const { open, replace } = useTrackingRoutes()
  const pick = (place: PickedPlace) => {
    // A map that opened this page gets the place as the page's result. As the flow's entry there
    // is no such map, so the lines below go on to one.
    if (!isFlowEntry) return page.close(place)
    const { position, address, recommendationId } = place
    const { lat: latitude, lng: longitude } = position
    // The place's fields come after the spread so that they win over those in newFence. A place
    // found by text has no recommendationId, so that key is then undefined.
    replace('geofencemapscreen', { ...newFence, latitude, longitude, address, recommendationId })
  }
  return (
    <PlaceSearch
      className="bg-page"
      onPick={pick}
      onBack={isFlowEntry ? navigator.leaveModule : undefined}
      suggestions={<GeofenceRecommendationList title="Suggestions" positionLast onPick={pick} />}
      appBar={(text, setText, back) => (
        <>
          <AppBar title="Search location" onBack={back} className="border-b border-line bg-white">
            <KnowGeofenceLink
              onTap={() => {
                searchEvents.explained()
                open('geofenceonboardingscreen', false)
              }}
            />
          </AppBar>
          <div className="p-16">
            <PlaceSearchField
              text={text}
              onChanged={setText}
              hint="Enter location you want to geofence"
            />
          </div>
        </>
      )}
    />
  )
}
