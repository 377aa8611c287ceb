import { MethodChannel } from './hostChannel'
import { settings } from './settings'

export const NativeAppChannel = MethodChannel.named('COMMUNICATION_WITH_NATIVE_APP')

/** One kind of question to the host, or of notice for it. A failure ends in the default answer. */
export class HostRequest<Answer> {
  constructor(
    readonly path: string,
    private readonly read: (answer: unknown) => Answer | undefined,
    readonly defaultAnswer: Answer,
  ) {}

  async send(args: unknown = null, action = ''): Promise<Answer> {
    try {
      const answer = await this.ask(args, action)
      if (answer !== null) return answer
      console.log(`${this.path}: no answer`)
    } catch (error) {
      console.log(`${this.path}: ${error}`)
    }
    return this.defaultAnswer
  }

  /** Tells a host that has no answer (null) from one that fails. */
  async ask(args: unknown = null, action = ''): Promise<Answer | null> {
    const reply = await this.#invoke(args, action)
    if (reply === null) return null
    const answer = this.read(reply)
    if (answer === undefined) throw new Error('The answer is unusable')
    return answer
  }

  /** For notices: the host has nothing to answer. */
  async sendVoid(args: unknown = null, action = ''): Promise<void> {
    await this.#invoke(args, action).catch(error => console.log(`${this.path}: ${error}`))
  }

  #invoke(args: unknown, action: string) {
    return NativeAppChannel.invoke('communication', { path: this.path, at: action, ad: args })
  }
}

export type TextMap = Record<string, string>
export type AnyMap = Record<string, unknown>

export const isMap = (value: unknown): value is AnyMap =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** The object that a text of the host holds; an empty one when it holds none. */
export function mapInText(text: unknown): AnyMap {
  try {
    const value: unknown = JSON.parse(String(text))
    return isMap(value) ? value : {}
  } catch {
    return {}
  }
}

export const readText = (answer: unknown) => (typeof answer === 'string' ? answer : undefined)
export const readMap = (answer: unknown) => (isMap(answer) ? answer : undefined)
const readNothing = () => undefined

/** Numbers count as texts: an app version sent as one must not cost the session its token. */
export function readTextMap(answer: unknown): TextMap | undefined {
  if (!isMap(answer)) return undefined
  const given = Object.entries(answer).filter(([, value]) => value != null)
  return Object.fromEntries(given.map(([key, value]) => [key, String(value)]))
}

const fallbackHeaders: TextMap = settings.fallbackToken ? { token: settings.fallbackToken } : {}

export const HomeContextRequest = new HostRequest<AnyMap | null>(
  'gps.data.getARPTData',
  readMap,
  null,
)
export const ApiHeadersRequest = new HostRequest(
  'base.data.getApiHeaderData',
  readTextMap,
  fallbackHeaders,
)
export const HostUrlRequest = new HostRequest(
  'base.data.getHostUrl',
  answer => readText(answer) || undefined,
  settings.restHost,
)
export const HelpSectionDataRequest = new HostRequest<AnyMap>(
  'base.data.getHelpSectionData',
  readMap,
  {},
)
export const RemoteConfigRequest = new HostRequest('base.data.flutterRemoteConfig', readText, '{}')

const preferences = new HostRequest<string | null>('base.data.sharedPref', readText, null)
const ActionResponseRequest = new HostRequest(
  'app.redirect.handleActionResponse',
  readNothing,
  undefined,
)

/** Texts that the host keeps for this system. */
export const HostPreferenceRequest = {
  get: (key: string) => preferences.send({ key }, 'get'),
  /** Fails where `get` would answer null although the host may hold a text. */
  read: (key: string) => preferences.ask({ key }, 'get'),
  set: (key: string, value: string) => preferences.sendVoid({ key, value }, 'set'),
}

/** Asks the host to do something, such as opening one of its own screens. */
export async function sendActionResponse(type: unknown, data: unknown): Promise<void> {
  if (typeof type !== 'string' || (data != null && !isMap(data))) return
  await ActionResponseRequest.sendVoid(data ?? null, type)
}

export async function fetchUserScreen(): Promise<string | null> {
  return readText((await HomeContextRequest.send())?.userScreen) ?? null
}
