import { RestClient, type RestConnection, repositoryOf } from '../../core/rest/restClient'
import { BuyerApiClient } from './buyerApiClient'
import { MarketplaceApiClient } from './marketplaceApiClient'

const client = new RestClient()

/** Called at each start of the module: from then on all its calls go out over the new connection. */
export const registerMarketplaceServices = (connection: RestConnection) =>
  client.connect(connection)

/** Of the owner who is signed in. */
export const currentOwner = () => client.owner

export const MarketplaceRepository = repositoryOf(client, MarketplaceApiClient)
export const BuyerRepository = repositoryOf(client, BuyerApiClient)
