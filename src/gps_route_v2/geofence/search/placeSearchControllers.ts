/*
 * Holds the two requests behind a place search: text to candidates, then a candidate's id to its
 * position and address. Both read the answer through foundIn and fail when what they need is
 * missing.
 */
import { CallFailure, loads } from '../../../toolkit/requestHolder'
import type { PlaceCandidate } from '../../api/placeSearch'
import { FetchPlaceDetailUseCase, SearchPlacesUseCase } from '../../api/useCases'
import { positionOf } from '../../positions'
import type { PickedPlace } from '../geofenceEditorController'
import { foundIn } from './foundIn'

/** The places that a typed text may mean. */
export class PlaceSearchController extends loads(
  'PlaceSearch',
  async (text: string, closed): Promise<PlaceCandidate[]> => {
    const found = foundIn(await SearchPlacesUseCase.call(text, { signal: closed }))
    // Only missing data is a failure; an empty list passes as a search with no results.
    if (!found) throw new CallFailure('The answer holds no places')
    return found.list
  },
  'PlaceSearchResults',
) {}

/** Where exactly a found place is. */
export class PlaceDetailController extends loads(
  'PlaceDetail',
  async (id: string, closed): Promise<PickedPlace> => {
    const place = foundIn(await FetchPlaceDetailUseCase.call(id, { signal: closed }))?.list[0]
    // Longitude comes first in the answer: [77.2, 28.6] means lat 28.6 and lng 77.2. If a part is
    // missing, both stay undefined.
    const [lng, lat] = place?.location?.point?.coordinates ?? []
    const position = positionOf({ lat, lng })
    if (!position) throw new CallFailure('The answer holds no position')
    return { position, address: place?.address ?? '' }
  },
) {}
