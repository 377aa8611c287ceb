import type { RestError } from './apiResult'

/** Sees each call of a client. Those for requests run in list order. */
export type Interceptor = {
  onRequest?: (request: Request) => void | Promise<void>
  onResponse?: (response: Response, method: string) => void | Promise<void>
  onError?: (error: RestError, method: string) => void | Promise<void>
}

/** Adds headers that are looked up anew for every request. */
export const HeaderMapInterceptor = (headers: () => Record<string, string>): Interceptor => ({
  onRequest(request) {
    for (const [name, value] of Object.entries(headers())) request.headers.set(name, value)
  },
})
