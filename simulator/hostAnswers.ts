import type { SimulatedHost } from './host'
import { trucks, vehicleDataForHost } from './services/fleet'
import { translations } from './translations'

/** Where the tracking module opens. */
export const trackingStarts = {
  GPS_VD_LIVE: 'Live location',
  GPS_VD_ROUTE_HISTORY: 'Route history',
  GPS_VD_PLAY_ROUTE: 'Play route',
  GPS_VD_GEOFENCE: 'Geofences',
}

/** Whose safety score opens. */
export const safetyStarts = { fleet: 'Whole fleet', vehicle: 'Chosen vehicle' }

export const languages = {
  en: 'English',
  hi: 'Hindi',
  ta: 'Tamil',
  te: 'Telugu',
  mr: 'Marathi',
  gu: 'Gujarati',
  bn: 'Bengali',
  kn: 'Kannada',
}

export type HostSwitches = {
  language: keyof typeof languages
  /** The id of the truck that the owner chose. */
  vehicle: number
  trackingStart: keyof typeof trackingStarts
  safetyStart: keyof typeof safetyStarts
  /** Without a header map the services refuse the session. */
  headers: 'given' | 'missing'
  /** Answers nothing at all. */
  silent: boolean
}

export const initialSwitches: HostSwitches = {
  language: 'en',
  vehicle: trucks[0]!.id,
  trackingStart: 'GPS_VD_LIVE',
  safetyStart: 'fleet',
  headers: 'given',
  silent: false,
}

type Answer = (host: SimulatedHost, args: any, at: string) => unknown

/** Answers a call of the system: a request that names its path, or a plain method. */
export async function answerCall(host: SimulatedHost, method: string, args: any): Promise<unknown> {
  const isRequest = method === 'communication'
  const name = isRequest ? args.path : method
  const given = isRequest ? args.ad : args
  if (host.switches.silent && name !== 'leaveModule') return new Promise(() => {})
  if (name in host.answers) {
    const answer = host.answers[name]
    return typeof answer === 'function' ? answer(given, args?.at) : answer
  }
  const answer = (isRequest ? requests : methods)[name]
  if (!answer) throw new Error(`The host does not know "${name}"`)
  return answer(host, given, args?.at)
}

const nothing = () => null

const openActivity: Answer = (host, _, action) => host.openNativeScreen(action)

const requests: Record<string, Answer> = {
  'base.data.getHostUrl': ({ session }) => `${location.origin}/services/${session}`,
  'base.data.getApiHeaderData'({ session, switches }) {
    if (switches.headers === 'missing') throw new Error('No header map')
    return { token: `token-${session}`, lang: switches.language, 'X-APP-VERSION': '901' }
  },
  'base.data.sharedPref'({ preferences }, { key, value }, action) {
    if (action === 'set') preferences.set(key, value)
    return action === 'get' ? preferences.get(key) : null
  },
  'base.data.flutterRemoteConfig': () =>
    JSON.stringify({
      rs_bs_show_time: 3,
      flutter_filter_deploy_time: 5000,
      cv_bs: 1000,
      bs_v_visible_percentage: 50,
    }),
  'base.data.qvlangGetObject': ({ switches }, _, module) => translations(module, switches.language),
  'base.data.eventTrigger': nothing,
  'base.data.performanceMonitor': nothing,
  'base.data.refreshSettingApiForUpdateGeoFence': nothing,
  'base.data.getHelpSectionData': () => ({ flowType: 'NEW_FLOW' }),
  'base.data.getAppServiceData': () => ({ vCB: false, ihcb: false }),
  'base.data.getFirstTimeLangSelection': () => false,
  'gps.data.getARPTData': () => ({ userScreen: 'home' }),
  'gps.data.getVehicleData': ({ switches, startedAt }) => ({
    ...vehicleDataForHost(switches.vehicle, Date.now(), startedAt),
    routingPageData: switches.trackingStart,
  }),
  'gps.data.openGeoFenceOrPlayRoute': ({ switches }) => ({
    isGeofence: switches.trackingStart === 'GPS_VD_GEOFENCE',
    isBtnText: false,
    isGeoFlow: 'DEFAULT',
  }),
  'app.redirect.handleActionResponse': openActivity,
  'app.redirect.helpSectionStartActivity': (host, action) =>
    host.openNativeScreen(action?.at ?? 'Help'),
  'app.redirect.changeLocale'({ switches }, { localCode }) {
    switches.language = localCode
  },
}

const methods: Record<string, Answer> = {
  getHostUrl: requests['base.data.getHostUrl']!,
  getApiHeaderData: requests['base.data.getApiHeaderData']!,
  flutterRemoteConfig: requests['base.data.flutterRemoteConfig']!,
  qvlangGetObject: ({ switches }, module) => translations(module, switches.language),
  eventTrigger: nothing,
  startPerfMon: nothing,
  stopPerfMon: nothing,
  getFlutterPackageVersions: nothing,
  SEND_CALENDAR_REQUIRED_DATA: nothing,
  START_ACTIVITY_FOR_RESULT: openActivity,
  onTicketRaisedSuccessfully: nothing,
  OpenNotificationPage: host => host.openNativeScreen('Notifications'),
  operatorInfo: () => ({
    number: '9876543210',
    name: 'Harpreet Singh',
    isBannerView: true,
    isListBreaker: true,
    isToggle: true,
    firstSession: false,
  }),
  getOrderNumber: nothing,
  getBuySellNotificationData: nothing,
  getUnreadBuyAndSellNotificationCount: () => 2,
  getFuelSensorPageData: ({ switches }) => ({ vehicleId: String(switches.vehicle) }),
  getVehicleNumber: ({ switches }) =>
    switches.safetyStart === 'vehicle'
      ? trucks.find(({ id }) => id === switches.vehicle)?.number
      : null,
  leaveModule: host => host.leaveModule(),
}
