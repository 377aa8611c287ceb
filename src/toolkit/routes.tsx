import { isValidElement, type ReactNode, useMemo } from 'react'
import { type Route, type RouteTable, useNavigator, usePage } from './navigator'

type Args<Screens, Name extends keyof Screens> = undefined extends Screens[Name]
  ? [args?: Screens[Name]]
  : [args: Screens[Name]]

/**
 * What the screens of a module open each other with. `Screens` names them, each with what it needs.
 *
 *     export const useLedgerRoutes = () => useRoutes<{ parties: undefined; settle: { partyId: number } }>()
 *     useLedgerRoutes().open('settle', { partyId })
 */
export function useRoutes<Screens>(prefix = '') {
  type Name = keyof Screens & string
  const navigator = useNavigator()
  const page = usePage()
  return useMemo(
    () => ({
      open: <N extends Name, Result = unknown>(name: N, ...[args]: Args<Screens, N>) =>
        navigator.push<Result>(navigator.routeOf(prefix + name, args)),

      /** In place of the page that the caller lies in. */
      replace: <N extends Name, Result = unknown>(name: N, ...[args]: Args<Screens, N>) =>
        page.replace<Result>(navigator.routeOf(prefix + name, args)),

      /** All other pages close. The new one finds only the holders of the whole module. */
      openAlone: <N extends Name, Result = unknown>(name: N, ...[args]: Args<Screens, N>) =>
        navigator.openAlone<Result>(navigator.routeOf(prefix + name, args)),

      /** Closes what lies over the latest page of that name. Tells whether there is one. */
      backTo: (name: Name) => navigator.backTo(prefix + name),
    }),
    [navigator, page, prefix],
  )
}

type Pages<Screens> = { [Name in keyof Screens]: (args: Screens[Name]) => ReactNode | Route }

/** Makes the page of a route name, matched exactly. A page that comes in its own way is a whole `Route`. */
export function routeTable<Screens>(
  pages: Pages<Screens>,
  unknown: () => Route,
  prefix = '',
): RouteTable {
  return (name, args) => {
    const word = name.startsWith(prefix) ? name.slice(prefix.length) : ''
    if (!Object.hasOwn(pages, word)) return unknown()
    const page = pages[word as keyof Screens](args as Screens[keyof Screens])
    const route = isRoute(page) ? page : { view: page }
    return { ...route, name }
  }
}

const isRoute = (page: ReactNode | Route): page is Route =>
  typeof page === 'object' && page !== null && 'view' in page && !isValidElement(page)
