import { requestConnection } from '../../core/hostMethods'
import type { Interceptor } from '../../core/rest/interceptors'
import { joinPath, RestClient, type RestConnection, repositoryOf } from '../../core/rest/restClient'
import { restLog } from '../../core/rest/restLog'
import { askHostAgain, launchContext, type TrackingLaunchContext } from '../launchContext'
import { TrackingApiClient } from './trackingApiClient'

const ModuleHeaderInterceptor: Interceptor = {
  onRequest: request => request.headers.set('headerName', 'headerValue'),
}
const client = new RestClient([ModuleHeaderInterceptor, ...restLog])

/** Called at each start of the module: from then on its calls go out over the new connection. */
export const registerTrackingServices = (connection: RestConnection) => client.connect(connection)

/** Of the owner who is signed in. */
export const currentOwner = () => client.owner

/** Calls go out over what the host told at the start. Where it left something open, that is asked again. */
export const connectionOf = (context: TrackingLaunchContext): RestConnection => ({
  baseUrl: context.baseUrl,
  headers: context.headerMap,
  isIncomplete: !context.isConnected,
  askAgain: context.isConnected
    ? requestConnection
    : async () => connectionOf(await askHostAgain()),
})

/** The truck that the module was opened for. While the host has named none, each try asks again. */
export async function openedTruck(): Promise<{ vId: number | null; vNo: string | null }> {
  if (launchContext().vId === null) registerTrackingServices(connectionOf(await askHostAgain()))
  return launchContext()
}

/** For what opens outside the app. */
export const trackingAddress = (path: string) => joinPath(client.baseUrl, path)

export const TrackingRepository = repositoryOf(client, TrackingApiClient)
