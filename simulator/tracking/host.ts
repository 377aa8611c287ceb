import type { Choices, HostSide } from '../moduleHost'
import { vehicleDataForHost } from './fleet'

export const choices = {
  trackingStart: {
    label: 'Tracking',
    options: {
      GPS_VD_LIVE: 'Live location',
      GPS_VD_ROUTE_HISTORY: 'Route history',
      GPS_VD_PLAY_ROUTE: 'Play route',
      GPS_VD_GEOFENCE: 'Geofences',
    },
  },
} satisfies Choices

export const hostSide: HostSide = {
  requests: {
    'gps.data.getVehicleData': ({ switches, startedAt }) => ({
      ...vehicleDataForHost(switches.vehicle, Date.now(), startedAt),
      routingPageData: switches.trackingStart,
    }),
    'gps.data.openGeoFenceOrPlayRoute': ({ switches }) => ({
      isGeofence: switches.trackingStart === 'GPS_VD_GEOFENCE',
      isBtnText: false,
      isGeoFlow: 'DEFAULT',
    }),
    'base.data.refreshSettingApiForUpdateGeoFence': () => null,
  },
  methods: {
    SEND_CALENDAR_REQUIRED_DATA: () => null,
    onTicketRaisedSuccessfully: () => null,
  },
}
