import { loads } from '../../../toolkit/requestHolder'
import { TruckSearchUseCases } from '../../api/buyerUseCases'

/** What the service proposes for a typed text. */
export class SearchQueryStore extends loads(
  'SearchSuggestions',
  TruckSearchUseCases.fetchSuggestions,
) {}

/** What many look for. */
export class TrendingSearchStore extends loads('TrendingSearches', (_: void, closed: AbortSignal) =>
  TruckSearchUseCases.fetchTrending(closed),
) {}
