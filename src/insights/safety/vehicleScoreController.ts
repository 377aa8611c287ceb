import { acceptedAnswer } from '../../core/rest/apiResult'
import { loads } from '../../toolkit/requestHolder'
import { FetchVehicleDriverScoreUseCase, type VehicleScoreQuery } from '../api/driverScore'

const fetchVehicleScore = async (query: VehicleScoreQuery, closed: AbortSignal) =>
  acceptedAnswer(await FetchVehicleDriverScoreUseCase.call(query, closed))

/** One truck's week. */
export class VehicleScoreController extends loads('VehicleScore', fetchVehicleScore) {}
