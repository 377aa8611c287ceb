/*
 * Starts the fuel report inside the host app. It asks the host for the connection and the launch
 * data at once, registers the services, stores the truck in the shared FuelSensorConfig and only
 * then returns the pages, so that they find both in place. The trace starts before the first wait
 * and so counts it too.
 */
import { askConnection } from '../../core/hostMethods'
import { NativeAppChannel, readMap } from '../../core/hostRequest'
import { ModulePages } from '../../toolkit/ModulePages'
import type { Navigator } from '../../toolkit/navigator'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { registerFuelSensorServices } from './api/reportService'
import { NoDataView } from './components/NoDataView'
import { FuelSensorConfig, fuelReportTrace } from './fuelSensorConfig'
import { generateFuelReportRoute } from './routeTable'
import { textOf } from './textOf'

/** Opens the report of the truck that the host names. */
export default async function startFuelSensorModule({ closed }: Navigator) {
  fuelReportTrace.start()
  const [connection, launchData] = await Promise.all([
    askConnection(),
    NativeAppChannel.invoke('getFuelSensorPageData').then(readMap),
  ])
  // The module may have been closed during the wait; then no service is registered and no truck
  // stored.
  if (closed.aborted) return null
  registerFuelSensorServices(connection)
  const vehicleId = textOf(launchData?.vehicleId)
  // An empty id is treated like a missing one.
  if (!vehicleId) return <ModulePages first={{ view: <NoTruck /> }} />
  FuelSensorConfig.vehicleId = vehicleId
  const pageName = textOf(launchData?.pageId) ?? 'fuelSensorPage'
  return (
    <ModulePages
      first={generateFuelReportRoute('homeScreen', pageName)}
      routes={generateFuelReportRoute}
    />
  )
}

const NoTruck = () => (
  <PageFrame appBar={<AppBar title="Fuel sensor" />}>
    <NoDataView text="Please go back and open the report from one of your trucks" />
  </PageFrame>
)
