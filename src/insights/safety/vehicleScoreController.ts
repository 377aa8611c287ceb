/*
 * Loads a driver score through the use case, passing on the abort signal, and unwraps the result
 * with `answerOf` for the holder class.
 */
import { answerOf } from '../../core/rest/apiResult'
import { loads } from '../../toolkit/requestHolder'
import { FetchVehicleDriverScoreUseCase, type VehicleScoreQuery } from '../api/driverScore'

const fetchVehicleScore = async (query: VehicleScoreQuery, closed: AbortSignal) =>
  answerOf(await FetchVehicleDriverScoreUseCase.call(query, { signal: closed }))

/** One truck's week. */
export class VehicleScoreController extends loads('VehicleScore', fetchVehicleScore) {}
