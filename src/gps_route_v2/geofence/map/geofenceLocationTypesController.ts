import { CallFailure, loads } from '../../../toolkit/requestHolder'
import { FetchGeofenceLocationTypesUseCase, onlyOther } from '../../api/useCases'
import type { FenceType } from '../geofenceEditorController'

export const OTHER = 'Other'

export type LocationType = { code: string; label: string }

/** What a place can be, as the service words it. */
export class GeofenceLocationTypesController extends loads(
  'GeofenceLocationTypes',
  (_: undefined, closed) => fetchLocationTypes(closed),
) {}

export async function fetchLocationTypes(signal?: AbortSignal): Promise<LocationType[]> {
  const types = await FetchGeofenceLocationTypesUseCase.call(signal)
  if (types === onlyOther) throw new CallFailure('The types of places did not come')
  return types.flatMap(type => {
    const [first] = Object.entries(type)
    return first ? { code: first[0], label: first[1] } : []
  })
}

/** The service's word for a saved place is one of its labels, or else the owner's own. */
export const typeNamed = (word: string, types: LocationType[]): FenceType =>
  types.some(({ label }) => label === word)
    ? { label: word, text: null }
    : { label: OTHER, text: word }
