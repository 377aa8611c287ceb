import { BrowserClient, defaultStackParser, makeFetchTransport, Scope } from '@sentry/browser'
import { redact } from './rest/redact'
import { settings } from './settings'

const scope = new Scope()

/** Sends what nobody caught to the address in the settings. */
export function startCrashReports(): void {
  const client = new BrowserClient({
    dsn: settings.crashReports,
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    integrations: [],
    dataCollection: { userInfo: false }, // or the receiver keeps the phone's address
    beforeSend: event => JSON.parse(redact(JSON.stringify(event))),
  })
  scope.setClient(client)
  scope.addEventProcessor(event => ({ ...event, request: { url: location.href } }))
  client.init()
  window.addEventListener('error', event => reportToolkitError(event.error ?? event.message))
  window.addEventListener('unhandledrejection', event => reportToolkitError(event.reason))
}

function reportToolkitError(error: unknown): void {
  const level = isNetworkError(error) ? 'error' : 'fatal'
  scope.captureException(error, { captureContext: { level } })
}

/** A call, script or style sheet that found no connection is no fault of the system. */
function isNetworkError(error: unknown): boolean {
  return (
    error instanceof Error &&
    /^(Failed to fetch|network error|Unable to preload CSS)/.test(error.message)
  )
}
