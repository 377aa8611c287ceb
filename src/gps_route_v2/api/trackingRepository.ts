import type { Endpoint } from '../../core/rest/endpoints'
import type { Interceptor } from '../../core/rest/interceptors'
import { RestClient, type RestConnection, repositoryOf } from '../../core/rest/restClient'
import { restLog } from '../../core/rest/restLog'
import { askHostAgain, launchContext } from '../launchContext'
import { TrackingApiClient } from './trackingApiClient'

class TrackingClient extends RestClient {
  override async send<Answer>(endpoint: Endpoint<Answer>, signal?: AbortSignal): Promise<Answer> {
    if (!launchContext().isConnected) await connectAgain()
    return super.send(endpoint, signal)
  }
}

const ModuleHeaderInterceptor: Interceptor = {
  onRequest: request => request.headers.set('headerName', 'headerValue'),
}
const client = new TrackingClient([ModuleHeaderInterceptor, ...restLog])

/** Called at each start of the module: from then on its calls go out over the new connection. */
export const registerTrackingServices = (connection: RestConnection) => client.connect(connection)

/** The truck that the module was opened for. While the host has named none, each try asks again. */
export async function openedTruck(): Promise<{ vId: number | null; vNo: string | null }> {
  if (launchContext().vId === null) await connectAgain()
  return launchContext()
}

async function connectAgain() {
  await askHostAgain()
  const { baseUrl, headerMap: headers } = launchContext()
  registerTrackingServices({ baseUrl, headers })
}

export const TrackingRepository = repositoryOf(client, TrackingApiClient)
