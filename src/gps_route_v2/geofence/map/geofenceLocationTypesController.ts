import { loads } from '../../../toolkit/requestHolder'
import { FetchGeofenceLocationTypesUseCase } from '../../api/useCases'

export type LocationType = { code: string; label: string }

/** What a place can be, as the service words it. */
export class GeofenceLocationTypesController extends loads(
  'GeofenceLocationTypes',
  async (_: undefined, closed): Promise<LocationType[]> => {
    const types = await FetchGeofenceLocationTypesUseCase.call(closed)
    return types.flatMap(type => {
      const [first] = Object.entries(type)
      return first ? { code: first[0], label: first[1] } : []
    })
  },
) {}
