/*
 * Prints a call's request, answer and failure to the console as coloured blocks, in development
 * mode only. RestClient runs this interceptor ahead of the others, so the request shows its
 * headers as they stand before those run. Every line passes through print, which redacts it before
 * it is written.
 */
import { chooseResponseType, type Endpoint } from './endpoints'
import type { Interceptor } from './interceptors'
import { redact } from './redact'

const YELLOW = 33
const GREEN = 32
const RED = 31
const WHITE = 37

export const RestLogInterceptor: Interceptor = {
  onRequest(request, call) {
    const body = typeof call.body === 'object' ? 'a form' : call.body
    print(YELLOW, [
      '[Request] ->',
      `Uri: ${request.url}`,
      `Method: ${request.method}`,
      `Response Type: ${chooseResponseType(call)}`,
      'Follow Redirects: true',
      'Connection Timeout: null',
      'Send Timeout: null',
      'Receive Timeout: null',
      'Receive Data When Status Error: true',
      'Extra: {}',
      ...headerLines(request.headers),
      `${body ? '[Json]' : ''} Request Body:\n${indented(body || 'null')}`,
    ])
    print(WHITE, [''])
  },

  async onResponse(response, call) {
    print(GREEN, ['[Response] ->', ...(await responseLines(response, call))])
    print(WHITE, [''])
  },

  async onError({ name, kind, message, response }, call) {
    print(RED, ['[Error] ->', `${name}[${kind}]: ${message}`])
    if (response) print(RED, await responseLines(response, call))
    print(WHITE, [''])
  },
}

/** Empty outside development builds, which then hold no log at all. */
export const restLog = import.meta.env.MODE === 'development' ? [RestLogInterceptor] : []

/**
 * Reads a clone because a body can be read only once, and RestClient still has to read the
 * original after onResponse. A secret answer is not read here at all.
 */
const responseLines = async (response: Response, call: Endpoint<unknown>) => [
  `Uri: ${response.url}`,
  `Request Method: ${call.method}`,
  `Status Code: ${response.status}`,
  ...headerLines(response.headers),
  `Response Body:\n${call.hasSecretAnswer ? 'hidden' : indented(await response.clone().text())}`,
]

/**
 * Headers yields its names in lower case, so this one comparison also catches "Token" or "TOKEN".
 */
const headerLines = (headers: Headers) => {
  const shown = [...headers].filter(([name]) => name !== 'token')
  return ['Headers:', ...shown.map(([name, value]) => `\t${name}: ${value}`)]
}

/**
 * Text that is no JSON, such as "a form", comes back unchanged.
 */
function indented(body: string) {
  try {
    return JSON.stringify(JSON.parse(body), null, 2)
  } catch {
    return body
  }
}

function print(colour: number, lines: string[]) {
  for (const line of lines) console.log(`\x1b[${colour}m${redact(line)}\x1b[0m`)
}
