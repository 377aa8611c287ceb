import type { Route } from '../toolkit/navigator'
import { PageFrame } from './PageFrame'

/** What a route table answers for a name that it does not know. */
export function buildUndefinedRoutePage(): Route {
  return {
    view: (
      <PageFrame>
        <p className="flex min-h-full items-center justify-center">ERROR: No route defined</p>
      </PageFrame>
    ),
  }
}
