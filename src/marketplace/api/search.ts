import * as z from 'zod/mini'
import { orElse, whole } from '../../core/rest/kinds'

/** The trucks that a search finds. */
export const SearchSuggestionsFilterQuery = z.object({
  /** The id of a brand. */
  brand: whole,
  models: z.pipe(
    z.transform((models: unknown) => (Array.isArray(models) ? models : [])),
    z.array(z.string()),
  ),
})
export type SearchSuggestionsFilterQuery = z.infer<typeof SearchSuggestionsFilterQuery>

/** A search that the service proposes, for a typed text or because many look for it. */
export type SearchSuggestionsData = {
  autoSuggestionText: string
  filterQuery: SearchSuggestionsFilterQuery
}

export const SearchSuggestionsData = z.pipe(
  z.object({ as: orElse(z.string(), ''), fq: SearchSuggestionsFilterQuery }),
  z.transform(({ as, fq }): SearchSuggestionsData => ({ autoSuggestionText: as, filterQuery: fq })),
)

export const TrendingSearchData = z.pipe(
  z.object({ ss: orElse(z.string(), ''), fq: SearchSuggestionsFilterQuery }),
  z.transform(({ ss, fq }): SearchSuggestionsData => ({ autoSuggestionText: ss, filterQuery: fq })),
)

export const SearchHistoryEntry = z.object({
  type: z.string(),
  search_key: z.string(),
  search_suggestion: z.string(),
  filter_query: z.object({ brand: whole, models: z.array(z.string()) }),
})
