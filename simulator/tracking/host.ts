/*
 * Describes the tracking module to the simulator's page and plays the host app's part for it. The
 * choices offer switches, and hostSide turns their current values into the answers the module
 * gets. For the driver's unlock flow the answer also carries a link, which driverLink has the
 * simulated service generate and then spoils if the switches ask for that.
 */
import CalendarClock from 'lucide-react/icons/calendar-clock'
import MapPinned from 'lucide-react/icons/map-pinned'
import type { Choices, HostSide } from '../moduleHost'
import type { ModuleSwitches } from '../modules'
import { trucks, vehicleDataForHost } from './fleet'
import { unlockOrder } from './tracker'

export const features = [
  { key: 'gps_route', name: 'Track vehicle', icon: MapPinned },
  { key: 'calendar_view', name: 'Share location till', icon: CalendarClock },
] as const

/**
 * satisfies checks the shape but keeps the literal keys, which the code below compares with, such
 * as 'GPS_VD_GEOFENCE' or 'listed'. Renaming an option means changing those comparisons too.
 */
export const choices = {
  trackingStart: {
    label: 'Tracking',
    options: {
      GPS_VD_LIVE: 'Live location',
      GPS_VD_ROUTE_HISTORY: 'Route history',
      GPS_VD_PLAY_ROUTE: 'Play route',
      GPS_VD_GEOFENCE: 'Geofences',
      GPS_DRIVER_BLE_UNLOCK_FLOW: "Driver's unlock link",
      INSTALLER_VISIT: 'Installer visit',
    },
  },
  geofenceFlow: {
    label: 'Adding a geofence',
    options: {
      DEFAULT: 'On the map',
      GEOFENCE_WITH_OLD_SEARCH: 'On the map at once',
      GEOFENCE_WITH_NEW_SEARCH: 'After a search, in a form',
      GEOFENCE_OF_TOMORROW: 'In a way not known yet',
    },
  },
  savedPlaces: {
    label: 'Geofences',
    options: { few: 'A few', none: 'None', many: 'Many', proposed: 'One to save' },
  },
  trackingVisit: {
    label: "Owner's visit",
    options: { later: 'A later one', first: 'His first' },
  },
  oldDays: {
    label: 'Days before 3 months',
    options: { onMap: 'On the map', listed: 'Only as a list' },
  },
  driverLink: {
    label: "Driver's link",
    options: { valid: 'Valid', expired: 'Expired', incomplete: 'Without a command' },
  },
  installerVisit: {
    label: 'Installer visit',
    options: { paid: 'Paid', free: 'Free', refused: 'Refused' },
  },
} satisfies Choices

/**
 * In the vehicle data, later entries win, so a proposal's lat and lng replace those that came with
 * the vehicle. Spreading false adds nothing, which keeps the optional parts out. The link is
 * fetched in the unlock flow alone.
 */
export const hostSide: HostSide = {
  requests: {
    'gps.data.getVehicleData': async ({ session, switches, startedAt }) => ({
      ...vehicleDataForHost(switches.vehicle, Date.now(), startedAt),
      routingPageData: switches.trackingStart,
      ...(isProposal(switches) && proposal),
      isFirstTime: switches.trackingVisit === 'first',
      isMapBlurView: switches.oldDays === 'listed',
      ...(switches.trackingStart === 'GPS_DRIVER_BLE_UNLOCK_FLOW' && {
        filter: JSON.stringify(await driverLink(session, switches)),
      }),
    }),
    'gps.data.openGeoFenceOrPlayRoute': ({ switches }) => ({
      isGeofence: switches.trackingStart === 'GPS_VD_GEOFENCE',
      isBtnText: false,
      isGeoFlow: switches.geofenceFlow,
    }),
    'base.data.refreshSettingApiForUpdateGeoFence': () => null,
  },
  methods: {
    SEND_CALENDAR_REQUIRED_DATA: () => null,
    onTicketRaisedSuccessfully: () => null,
  },
}

/**
 * Both switches have to agree; 'proposed' with another start adds no place.
 */
const isProposal = ({ trackingStart, savedPlaces }: ModuleSwitches) =>
  trackingStart === 'GPS_VD_GEOFENCE' && savedPlaces === 'proposed'

/** Texts tell a place to save from the place of a truck. */
const proposal = { lat: '26.9124', lng: '75.7873', address: 'Transport Nagar, Jaipur, Rajasthan' }

/** What the link brings along that an owner sent to the driver of the chosen truck. */
async function driverLink(session: string, switches: ModuleSwitches & { vehicle: number }) {
  // The chosen vehicle must be one of the fleet's trucks, or the destructuring throws.
  const { id: vId, number: vehicleNo, macId } = trucks.find(({ id }) => id === switches.vehicle)!
  const answer = await fetch(`/services/${session}/app/driver/generate-link`, {
    method: 'POST',
    headers: { token: `token-${session}`, 'Content-Type': 'application/json' },
    body: JSON.stringify({ vehicleId: vId, vehicleNo, macId: macId ?? '', feature: 'UNLOCK' }),
  })
  // Searches the answer as plain text, wherever in it the link stands. The group takes letters,
  // digits, _ and -, so it ends at a quote or an ampersand. Without a match the token is
  // undefined.
  const [, token] = (await answer.text()).match(/token=([\w-]+)/) ?? []
  const now = Math.floor(Date.now() / 1000)
  // endTime stands after the spread so that it wins over one in unlockOrder. It is in seconds,
  // half an hour ahead: 1000 becomes 2800.
  const link = { token, macId, vId, ...unlockOrder, endTime: now + 30 * 60 }
  if (switches.driverLink === 'expired') return { ...link, token: 'old', endTime: now - 60 }
  // JSON.stringify drops undefined values, so the filter's text has no command key at all.
  return switches.driverLink === 'incomplete' ? { ...link, command: undefined } : link
}
