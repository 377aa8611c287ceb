import { useRoutes } from '../toolkit/routes'

export type BannerRoutes = {
  homeScreen: undefined
  /** The place of the story to begin with. */
  statusScreen: number | undefined
}

export const routePrefix = 'torvique/arpt/'
export const useBannerRoutes = () => useRoutes<BannerRoutes>(routePrefix)
