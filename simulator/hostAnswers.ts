/*
 * Answers the calls that a module makes to its host, and holds the switches that steer those
 * answers. A call is looked up first among the answers set on the host itself, then in the common
 * side, then in the sides of the modules, and the first that knows the name wins. Requests and
 * plain methods sit in separate tables, though several plain methods reuse the function of a
 * request.
 */
import type { SimulatedHost } from './host'
import type { Answer, HostSide } from './moduleHost'
import { hostSides, initialModuleSwitches, type ModuleSwitches } from './modules'
import { trucks } from './tracking/fleet'
import { translations } from './translations'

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

export type HostSwitches = ModuleSwitches & {
  language: keyof typeof languages
  /** The id of the truck that the owner chose. */
  vehicle: number
  /** Without a header map the services refuse the session. */
  headers: 'given' | 'missing'
  /** Answers nothing at all. */
  silent: boolean
}

export const initialSwitches: HostSwitches = {
  ...initialModuleSwitches,
  language: 'en',
  vehicle: trucks[0]!.id,
  headers: 'given',
  silent: false,
}

/** Answers a call of the system: a request that names its path, or a plain method. */
export async function answerCall(host: SimulatedHost, method: string, args: any): Promise<unknown> {
  const isRequest = method === 'communication'
  const name = isRequest ? args.path : method
  const given = isRequest ? args.ad : args
  // A promise that never settles keeps the caller waiting. Leaving the module is exempt, so a
  // silent host can still be left.
  if (host.switches.silent && name !== 'leaveModule') return new Promise(() => {})
  // Testing with `in` lets an answer of null count as an answer. A function set here gets no host,
  // only the arguments and `at`.
  if (name in host.answers) {
    const answer = host.answers[name]
    return typeof answer === 'function' ? answer(given, args?.at) : answer
  }
  // A side may lack either table, hence the optional chaining.
  const answer = [common, ...hostSides]
    .map(({ requests, methods }) => (isRequest ? requests : methods)?.[name])
    .find(answer => answer !== undefined)
  if (!answer) throw new Error(`The host does not know "${name}"`)
  return answer(host, given, args?.at)
}

const nothing = () => null

const openActivity: Answer = (host, _, action) => host.openNativeScreen(action)

const requests: Record<string, Answer> = {
  'base.data.getHostUrl': ({ session }) => `${location.origin}/services/${session}`,
  'base.data.getApiHeaderData'({ session, switches }) {
    // Thrown within the async answerCall, so the caller gets a rejected promise.
    if (switches.headers === 'missing') throw new Error('No header map')
    const { language } = switches
    return { token: `token-${session}`, lang: language, locale: language, 'X-APP-VERSION': '901' }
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
  'app.redirect.handleActionResponse': openActivity,
}

/** What every module may ask. */
const common: HostSide = {
  requests,
  methods: {
    getHostUrl: requests['base.data.getHostUrl']!,
    getApiHeaderData: requests['base.data.getApiHeaderData']!,
    flutterRemoteConfig: requests['base.data.flutterRemoteConfig']!,
    // The plain method gets the module's name as its argument, while the request finds it in `at`.
    qvlangGetObject: ({ switches }, module) => translations(module, switches.language),
    eventTrigger: nothing,
    startPerfMon: nothing,
    stopPerfMon: nothing,
    getFlutterPackageVersions: nothing,
    // The outcome travels as a message of its own when the callback runs, not as the answer to
    // this call.
    START_ACTIVITY_FOR_RESULT: (host, _, action) =>
      host.openNativeScreen(action, success =>
        host.send('COMMUNICATION_WITH_FLUTTER', 'ON_ACTIVITY_RESULT', success),
      ),
    leaveModule: host => host.leaveModule(),
  },
}
