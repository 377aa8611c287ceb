import type { RestError } from './apiResult'
import type { Endpoint } from './endpoints'

type Call = Endpoint<unknown>

/** Sees each call of a client. Those for requests run in list order. */
export type Interceptor = {
  onRequest?: (request: Request, call: Call) => void | Promise<void>
  onResponse?: (response: Response, call: Call) => void | Promise<void>
  onError?: (error: RestError, call: Call) => void | Promise<void>
}

/** Adds headers that are looked up anew for every request. */
export const HeaderMapInterceptor = (
  headersOf: (request: Request, call: Call) => Record<string, string>,
): Interceptor => ({
  onRequest(request, call) {
    for (const [name, value] of Object.entries(headersOf(request, call)))
      request.headers.set(name, value)
  },
})
