import { StateHolder } from '../../toolkit/stateHolder'
import {
  FetchVehicleDriverScoreUseCase,
  type VehicleDriverScore,
  type VehicleScoreQuery,
} from '../api/driverScore'

type FetchVehicleScore = { kind: 'FetchVehicleScore'; query: VehicleScoreQuery }
export type VehicleScoreState =
  | { kind: 'VehicleScoreInitial' | 'VehicleScoreLoading' }
  | { kind: 'VehicleScoreLoaded'; score: VehicleDriverScore }
  | { kind: 'VehicleScoreFailed'; message: string }

const failed: VehicleScoreState = {
  kind: 'VehicleScoreFailed',
  message: 'Some error has occurred',
}

/** One truck's week. The answer for a week that is no longer chosen is dropped. */
export class VehicleScoreController extends StateHolder<FetchVehicleScore, VehicleScoreState> {
  constructor() {
    super({ kind: 'VehicleScoreInitial' })
  }

  protected async onEvent({ query }: FetchVehicleScore) {
    const isLatest = this.newRequest()
    this.emit({ kind: 'VehicleScoreLoading' })
    const settle = (state: VehicleScoreState) => {
      if (isLatest()) this.emit(state)
    }
    try {
      const result = await FetchVehicleDriverScoreUseCase.call(query, this.closed)
      settle(
        result.kind === 'ApiSuccess' ? { kind: 'VehicleScoreLoaded', score: result.data } : failed,
      )
    } catch (error) {
      settle(failed)
      throw error
    }
  }
}
