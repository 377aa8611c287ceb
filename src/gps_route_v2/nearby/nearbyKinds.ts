/*
 * Keeps the pin, the message for an empty list and the analytics names of each nearby screen in
 * one table, and builds analytics events from it. The `satisfies` check makes a new kind without
 * an entry fail to compile.
 */
import type { NearByDataEnum } from '../../core/enums'
import policePin from '../assets/images/vehicleDetail/police_marker.svg'
import pumpPin from '../assets/images/vehicleDetail/pump_marker.svg'
import truckPin from '../assets/images/vehicleDetail/vehicle_marker.svg'
import { TrackingAnalytics } from '../trackingAnalytics'

/** What tells the nearby screens apart, other than their lists. */
export const nearbyKinds = {
  nearByVehicles: {
    pin: truckPin,
    noneFound: 'No Nearby Vehicle Found',
    prefix: 'nv_',
    screen: 'nearby_vehicles_screen',
    navigateEvent: 'navigate_btn',
  },
  nearByPumps: {
    pin: pumpPin,
    noneFound: 'No Nearby Fuel Pump Found',
    prefix: 'fp_',
    screen: 'fuel_pumps_screen',
    navigateEvent: 'locate_btn',
  },
  nearByPoliceStation: {
    pin: policePin,
    noneFound: 'No Nearby Police Station Found',
    prefix: 'nps_',
    screen: 'police_stations_screen',
    navigateEvent: 'locate_btn',
  },
} satisfies Record<NearByDataEnum, object>

/** Reports what the owner does, or sees, on a nearby screen. */
export function trackNearby(
  screenType: NearByDataEnum,
  category: 'map_view' | 'top_nav' | 'bottom_drawer',
  name: string,
  details: { action?: 'view' | 'scroll'; pairs?: Record<string, unknown> } = {},
): void {
  // The event name always gets the prefix, but of the categories only the drawer does. For
  // nearByPumps, 'share_btn' in 'bottom_drawer' is sent as 'fp_share_btn' in 'fp_bottom_drawer',
  // while 'map_view' stays as it is.
  const { prefix, screen } = nearbyKinds[screenType]
  const place = category === 'bottom_drawer' ? prefix + category : category
  TrackingAnalytics.trackClick(place, prefix + name, { screen, ...details })
}
