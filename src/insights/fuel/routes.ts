import { useRoutes } from '../../toolkit/routes'

/** Each page of the report opens with its name at the server. */
export type FuelReportRoutes = { homeScreen: string }

export const useFuelReportRoutes = () => useRoutes<FuelReportRoutes>()
