import { dataOf } from '../../../core/rest/apiResult'
import { CallFailure, loads } from '../../../toolkit/requestHolder'
import { openedTruck } from '../../api/trackingRepository'
import { FetchItineraryUseCase, FetchPathDetailUseCase } from '../../api/useCases'
import { decodedWay } from '../decodedWay'
import { stopsOf } from '../historyMapObjects'

/** The way of the truck in one time, to be played. */
export class PlayRouteController extends loads('PlayRoute', fetchPlayRoute) {}

/** Times are epoch seconds. */
async function fetchPlayRoute(time: { fromTime: number; toTime: number }, closed: AbortSignal) {
  const { vId: vehicleId } = await openedTruck()
  if (vehicleId === null) throw new CallFailure('The host has named no vehicle')
  const query = { vehicleId, ...time }
  const itinerary = await FetchItineraryUseCase.call(query, { signal: closed })
  const path = FetchPathDetailUseCase.call(query, { signal: closed })
  path.catch(() => {}) // after a failure nobody waits for it
  const entries = dataOf(itinerary)?.itineraries ?? []
  return {
    /** The latest comes first in the answer: here stop 1 is the first on the way. */
    stops: stopsOf([...entries].reverse()),
    path: (await decodedWay(dataOf(await path)))!,
  }
}
