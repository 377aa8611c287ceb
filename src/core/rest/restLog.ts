import type { Interceptor } from './interceptors'
import { redact } from './redact'

const YELLOW = 33
const GREEN = 32
const RED = 31
const WHITE = 37

export const RestLogInterceptor: Interceptor = {
  async onRequest(request) {
    const body = await request.clone().text()
    print(YELLOW, [
      '[Request] ->',
      `Uri: ${request.url}`,
      `Method: ${request.method}`,
      'Response Type: json',
      'Follow Redirects: true',
      'Connection Timeout: null',
      'Send Timeout: null',
      'Receive Timeout: null',
      'Receive Data When Status Error: true',
      'Extra: {}',
      ...headerLines(request.headers),
      `${body && '[Json]'} Request Body:\n${indented(body || 'null')}`,
    ])
    print(WHITE, [''])
  },

  async onResponse(response, method) {
    print(GREEN, ['[Response] ->', ...(await responseLines(response, method))])
    print(WHITE, [''])
  },

  async onError({ name, kind, message, response }, method) {
    print(RED, ['[Error] ->', `${name}[${kind}]: ${message}`])
    if (response) print(RED, await responseLines(response, method))
    print(WHITE, [''])
  },
}

/** Empty outside development builds, which then hold no log at all. */
export const restLog = import.meta.env.MODE === 'development' ? [RestLogInterceptor] : []

const responseLines = async (response: Response, method: string) => [
  `Uri: ${response.url}`,
  `Request Method: ${method}`,
  `Status Code: ${response.status}`,
  ...headerLines(response.headers),
  `Response Body:\n${isShareLink(response) ? 'hidden' : indented(await response.clone().text())}`,
]

/** With it anyone can follow the truck. */
const isShareLink = ({ url }: Response) => new URL(url).pathname.endsWith('/app/share')

const headerLines = (headers: Headers) => {
  const shown = [...headers].filter(([name]) => name !== 'token')
  return ['Headers:', ...shown.map(([name, value]) => `\t${name}: ${value}`)]
}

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
