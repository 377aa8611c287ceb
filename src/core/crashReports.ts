import { redact } from './rest/redact'
import { settings } from './settings'

/** Sends what nobody caught to the address in the settings, in the envelopes that Sentry takes. */
export function startCrashReports(): void {
  if (!settings.crashReports) return
  window.addEventListener('error', ({ error, message }) => {
    if (!isNotice(message)) report(error ?? message)
  })
  window.addEventListener('unhandledrejection', event => report(event.reason))
}

const reported = new Set<string>()

function report(reason: unknown): void {
  const { name, message, stack = '' } = reason instanceof Error ? reason : new Error(String(reason))
  if (reported.has(message + stack)) return // a fault that repeats would never stop sending
  reported.add(message + stack)
  const event = {
    event_id: randomId(),
    timestamp: Date.now() / 1000,
    platform: 'javascript',
    level: isNetworkError(message) ? 'error' : 'fatal',
    request: { url: location.href },
    exception: {
      values: [
        {
          type: name,
          value: message,
          mechanism: { type: 'generic', handled: false },
          stacktrace: { frames: framesOf(stack) },
        },
      ],
    },
    // Without this setting the receiver keeps the phone's address.
    sdk: { name: 'fleet-modules', version: '1', settings: { infer_ip: 'never' } },
  }
  const lines = [{ event_id: event.event_id }, { type: 'event' }, event]
  const body = redact(lines.map(line => JSON.stringify(line)).join('\n'))
  fetch(receiver(), { method: 'POST', body, keepalive: true }).catch(() => {})
}

/** The settings name it as "https://KEY@HOST/PROJECT". */
function receiver(): string {
  const { origin, username, pathname } = new URL(settings.crashReports)
  const [, folder, project] = /^(.*)\/(\w+)\/?$/.exec(pathname) ?? []
  return `${origin}${folder}/api/${project}/envelope/?sentry_version=7&sentry_key=${username}`
}

/** From the outermost call to the one that failed. */
function framesOf(stack: string) {
  const calls = stack.matchAll(/^ *at (?:(.*) \()?(.*?):(\d+):(\d+)\)?$/gm)
  return Array.from(calls, ([, name, file, line, column]) => ({
    function: name ?? '?',
    filename: file,
    lineno: Number(line),
    colno: Number(column),
    in_app: true,
  })).reverse()
}

/** Not a fault: what changed size during a measurement is measured again in the next frame. */
const isNotice = (message: string) => message.startsWith('ResizeObserver loop')

/** A call or file that found no connection is no fault of the system. */
const isNetworkError = (message: string) => /^(Failed to fetch|network error)/.test(message)

/** 32 digits. */
const randomId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), byte =>
    byte.toString(16).padStart(2, '0'),
  ).join('')
