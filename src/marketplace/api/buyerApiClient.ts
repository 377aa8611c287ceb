/*
 * Describes the requests that buying makes: each function turns its arguments into an address, a
 * query or body, and the schema that the answer is read with. Answers read with `envelope` keep
 * their payload in a wrapper that callers open, as `filledDataOf` does. Nothing is kept between
 * calls, so paging and filters come in with the query each time.
 */
import * as z from 'zod/mini'
import { bare, envelope, get, listData, post, put, UNAWAITED_MS } from '../../core/rest/endpoints'
import { untyped, write } from '../../core/rest/kinds'
import { BuyerPreferences, CityFilterData, FilterCountResponse, type FilterKind } from './filters'
import { listingPage } from './listings'
import { inHindi } from './marketplaceApiClient'
import { SearchHistoryEntry, SearchSuggestionsData, TrendingSearchData } from './search'

export type QueryMap = Record<string, string | number>

/** The calls of the buyer. */
export const BuyerApiClient = {
  // The offset also goes to `listingPage`, which treats only the number 0, or a missing offset, as
  // the first page. A text "0" would count as a later page, and a page of unreadable trucks would
  // then end the list instead of failing.
  fetchListings: (query: QueryMap) =>
    get(
      '/rest/haulvek/buy-sell/order/listing',
      bare(listingPage(query['format_response-batch-offset'])),
      { query },
    ),

  /** `query` names the listing that is counted, as "&key=value" texts. Keys may come twice. */
  fetchCounts: (kind: FilterKind, query: string) =>
    get(
      `/rest/haulvek/buy-sell/filter-count/${kind}?filter-status=APPROVE${query}`,
      bare(FilterCountResponse),
      { headers: inHindi, accepts: [200] },
    ),
  // Takes a map, which holds each key once, while `fetchCounts` takes finished text because its
  // keys may repeat.
  fetchBrandCounts: (query: QueryMap) =>
    get('/rest/haulvek/buy-sell/filter-count/BRAND_MODEL_F', bare(FilterCountResponse), { query }),
  searchBrandCounts: (query: QueryMap) =>
    get(
      '/rest/haulvek/buy-sell/filter-count/SEARCH_BRAND_MODEL_GROUP_F',
      bare(FilterCountResponse),
      { query },
    ),
  fetchFilterData: () => get('/rest/haulvek/buy-sell/filters/data', bare(CityFilterData)),

  fetchBuyerPreferences: () =>
    get('/rest/haulvek/buy-sell/buyer-preferences', envelope(BuyerPreferences)),
  // `BuyerPreferences` reads the saved choice above and writes it here, so a key renamed in the
  // schema changes both directions.
  saveBuyerPreferences: (preferences: BuyerPreferences) =>
    post('/rest/haulvek/buy-sell/buyer-preferences', envelope(untyped), {
      body: write(BuyerPreferences, preferences),
      patienceMs: UNAWAITED_MS,
    }),

  // The count has to come as a text such as "3"; a plain number would fail the schema.
  fetchWishlistCount: () =>
    get('/rest/haulvek/buy-sell/wishlist/count', bare(z.object({ count: z.string() }))),
  // Saving and removing are one call: `is_delete` true takes the truck off the wishlist. The
  // schema accepts a body of any shape.
  setWishlisted: (orderId: string, isRemoval: boolean) =>
    post('/rest/haulvek/buy-sell/order/wishlist/create', bare(z.unknown()), {
      query: { order_id: orderId, is_delete: isRemoval },
    }),

  increaseViews: (ids: number[], event: string) =>
    post('/rest/haulvek/buy-sell/vehicle/v1/increase-view', envelope(untyped), {
      body: JSON.stringify({ ids, event_type: event }),
      patienceMs: UNAWAITED_MS,
    }),
  requestHelpCall: (name: string, phone: string) =>
    post('/rest/haulvek/buy-sell/user/help', bare(z.object({ success: z.string() })), {
      body: JSON.stringify({ name, phone_no: phone }),
    }),

  fetchTrendingSearches: () =>
    get('/rest/haulvek/search/listing/trending', envelope(listData(TrendingSearchData))),
  fetchTypeAheadSuggestions: (text: string) =>
    get(
      '/rest/haulvek/search/listing/type-ahead-suggestions',
      envelope(listData(SearchSuggestionsData)),
      { query: { search_key: text } },
    ),
  saveSearchHistory: (entry: z.infer<typeof SearchHistoryEntry>) =>
    put('/rest/haulvek/search/listing/history', envelope(untyped), {
      body: write(SearchHistoryEntry, entry),
      patienceMs: UNAWAITED_MS,
    }),
}
