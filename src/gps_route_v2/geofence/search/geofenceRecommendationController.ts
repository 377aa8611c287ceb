/*
 * Loads the recommended stops and turns them into suggestions with a checked position and plain
 * texts.
 */
import type { LatLng } from '../../../platform/map/mapObjects'
import { loads } from '../../../toolkit/requestHolder'
import { FetchGeofenceRecommendationsUseCase } from '../../api/useCases'
import { positionOf } from '../../positions'
import { foundIn } from './foundIn'

/** Where the owner's trucks often stop. */
export type Suggestion = {
  position: LatLng
  name: string
  address: string
  recommendationId: number | null
}

export class GeofenceRecommendationController extends loads(
  'GeofenceRecommendations',
  async (_: undefined, closed): Promise<Suggestion[]> => {
    // An answer without data counts as no stops, not as a failure.
    const stops = foundIn(await FetchGeofenceRecommendationsUseCase.call({ signal: closed })) ?? []
    return stops.flatMap(({ latitude, longitude, stoppage_name, address, id }) => {
      const position = positionOf({ lat: latitude, lng: longitude })
      // A stop without a usable position is dropped, since picking it could lead nowhere on the
      // map. Missing texts merely become empty.
      if (!position) return []
      return {
        position,
        name: stoppage_name ?? '',
        address: address ?? '',
        recommendationId: id,
      }
    })
  },
) {}
