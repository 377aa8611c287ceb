import { envelope, get, path, put } from '../../core/rest/endpoints'
import { RestClient, type RestConnection, repositoryOf } from '../../core/rest/restClient'
import { ServerPage } from './helpPage'
import {
  TicketFeedbackBody,
  type TicketFeedbackRequest,
  type TicketListQuery,
  TicketPage,
} from './tickets'

export const TicketApiClient = {
  fetchTicketPage: ({ pageNo, service, searchText }: TicketListQuery) =>
    get('/escalations/v4', envelope(TicketPage), {
      query: { pageNo, size: 10, service, searchText },
    }),
  submitFeedback: ({ tId, request }: TicketFeedbackRequest) =>
    put(path`/escalations/feedback/${tId}`, envelope(TicketFeedbackBody), {
      query: { review: request },
      isRepeatable: true,
      patienceMs: 20_000, // before `saves` tells after 30 seconds that it may be done
    }),
  /** The page may say more of a vehicle. */
  fetchHelpPage: (vehicleId: string | null) =>
    get('/palvex/pages/help_support_new_v1', envelope(ServerPage), {
      query: { flowDecider: false, vId: vehicleId },
    }),
}

const client = new RestClient()
export const registerTicketServices = (connection: RestConnection) => client.connect(connection)
/** Of the owner who is signed in. */
export const currentOwner = () => client.owner
export const TicketRepository = repositoryOf(client, TicketApiClient)

export const FetchTicketListUseCase = { call: TicketRepository.fetchTicketPage }
export const SubmitTicketFeedbackUseCase = { call: TicketRepository.submitFeedback }
export const FetchHelpPageUseCase = { call: TicketRepository.fetchHelpPage }
