/*
 * Starts the module: it waits for what the host has passed in, sets the language, registers the
 * services, picks the first route and returns the React tree. The order matters, since language,
 * services and route are all taken from the launch context. The controllers are provided around
 * the pages rather than inside one, so what happens on one page, such as the deletion of a place,
 * reaches a listener on another.
 */
import { loadTranslations, setPageLanguage } from '../core/languages'
import { PerformancePageRecords } from '../core/performanceTraces'
import { loadMapLibrary } from '../platform/map/mapLibrary'
import { ModulePages } from '../toolkit/ModulePages'
import type { Navigator } from '../toolkit/navigator'
import { Provide } from '../toolkit/scope'
import { connectionOf, registerTrackingServices } from './api/trackingRepository'
import { trackingFirstRoute } from './firstRoute'
import { GeofenceAlertSwitchController } from './geofence/geofenceAlertSwitchController'
import { GeofenceCreateController } from './geofence/geofenceCreateController'
import { GeofenceScreenController } from './geofence/geofenceScreenController'
import { VehicleHistoryController } from './history/vehicleHistoryController'
import { loadLaunchContext } from './launchContext'
import { DriverDetailsController } from './live/card/driverDetailsController'
import { RelayStatusController } from './live/controls/relayStatusController'
import { LiveVehicleMapController } from './live/map/liveVehicleMapController'
import { routePrefix, type TrackingRoute } from './routes'
import { generateTrackingRoute } from './routeTable'
import { ScreenMemory } from './screenMemory'

/** Opens the truck, or the geofences, that the host has chosen. */
export default async function gpsModuleMain({ closed }: Navigator) {
  PerformancePageRecords.start('gps_route_itinerary_flutter_f1')
  // Not awaited, so the translations load while the launch context does.
  void loadTranslations(['gps'])
  const context = await loadLaunchContext(closed)
  // The module may have been closed during the wait above. Throwing here keeps the services from
  // being registered for a module that has gone.
  closed.throwIfAborted()
  setPageLanguage(context.headerMap.lang)
  registerTrackingServices(connectionOf(context))
  const initialRoute = trackingFirstRoute(context)
  // Gives the map library a head start where the first page is in withMap, without holding up the
  // return.
  if (withMap.has(initialRoute)) void loadMapLibrary()
  return <TrackingAppRoot initialRoute={initialRoute} />
}

/**
 * Declared below its use, which works because gpsModuleMain is called after the whole module has
 * been evaluated.
 */
const withMap = new Set<TrackingRoute>([
  'livelocation',
  'gpsroute',
  'playroute',
  'nearByPoliceStation',
  'geofencemapscreen',
])

/**
 * The first page comes from the same generateTrackingRoute that ModulePages gets for its routes,
 * which is why routePrefix is put before the name.
 */
function TrackingAppRoot({ initialRoute }: { initialRoute: TrackingRoute }) {
  return (
    <Provide
      holders={[
        [LiveVehicleMapController, () => new LiveVehicleMapController()],
        [VehicleHistoryController, () => new VehicleHistoryController()],
        [RelayStatusController, () => new RelayStatusController()],
        [DriverDetailsController, () => new DriverDetailsController()],
        [GeofenceScreenController, () => new GeofenceScreenController()],
        [GeofenceAlertSwitchController, () => new GeofenceAlertSwitchController()],
        [GeofenceCreateController, () => new GeofenceCreateController()],
        [ScreenMemory, () => new ScreenMemory()],
      ]}
    >
      <ModulePages
        first={generateTrackingRoute(routePrefix + initialRoute)}
        routes={generateTrackingRoute}
      />
    </Provide>
  )
}
