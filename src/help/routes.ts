import { useRoutes } from '../toolkit/routes'

export type HelpRoutes = {
  /** The help page, as the service words it. */
  ticket_status: undefined
  /** All tickets. */
  ticket_status_revamp: undefined
}

export const routePrefix = 'android/torvique/vorn2/'
export const useHelpRoutes = () => useRoutes<HelpRoutes>(routePrefix)
