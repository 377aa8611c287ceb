import type { Interceptor } from '../../core/rest/interceptors'
import { RestClient, type RestConnection, repositoryOf } from '../../core/rest/restClient'
import { restLog } from '../../core/rest/restLog'
import { TrackingApiClient } from './trackingApiClient'

const ModuleHeaderInterceptor: Interceptor = {
  onRequest: request => request.headers.set('headerName', 'headerValue'),
}
const client = new RestClient([ModuleHeaderInterceptor, ...restLog])

/** Called at each start of the module: from then on its calls go out over the new connection. */
export const registerTrackingServices = (connection: RestConnection) => client.connect(connection)

export const TrackingRepository = repositoryOf(client, TrackingApiClient)
