import { loads } from '../../../toolkit/requestHolder'
import { fetchFilterCounts } from '../../api/filterCounts'
import type { FilterCountItem, FilterKind } from '../../api/filters'
import { type ChosenFilter, weightClasses } from './chosenFilters'

/** One choice of a filter, with the trucks that it would leave. */
export type CountedOption = {
  filter: ChosenFilter
  text: string
  count: number
  logoUrl: string
}

/** The choices of one filter, for whatever else the buyer has chosen. */
export class FilterCountStore extends loads(
  'FilterCounts',
  async (kind: FilterKind, closed: AbortSignal): Promise<CountedOption[]> => {
    const items = await fetchFilterCounts(kind, closed)
    return items.flatMap((item, i) => {
      const filter = filterOf(kind, item, i)
      if (!filter) return []
      const { text, count, metaData } = item
      return [{ filter, text: text ?? '', count, logoUrl: metaData?.logoUrl ?? '' }]
    })
  },
) {}

function filterOf(
  kind: FilterKind,
  { text, metaData }: FilterCountItem,
  index: number,
): ChosenFilter | undefined {
  const name = text ?? ''
  switch (kind) {
    case 'BODY_F':
      return { kind: 'body', key: metaData?.name ?? '', text: name }
    case 'FUEL_F':
      return metaData?.key ? { kind: 'fuel', key: metaData.key, text: name } : undefined
    case 'VEHICLE_LENGTH_F':
      return { kind: 'length', text: text ?? '-1' }
    case 'GVW_F':
      return index < weightClasses.length ? { kind: 'gvw', index } : undefined
    default:
      return undefined
  }
}
