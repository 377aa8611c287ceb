import { dataOf } from '../../../core/rest/apiResult'
import { StateHolder } from '../../../toolkit/stateHolder'
import { FetchVehicleListUseCase } from '../../api/useCases'
import type { VehicleSummary } from '../../api/vehicleSummary'
import { launchContext } from '../../launchContext'

type DriverDetailsEvent = { kind: 'RefreshDriverDetails' }
export type DriverDetailsState =
  | { kind: 'DriverDetailsInitial' | 'DriverDetailsLoading' | 'DriverDetailsFailed' }
  | { kind: 'DriverDetailsLoaded'; vehicle: VehicleSummary }

/** Finds the opened truck in the vehicle list and keeps it as the module's `currentVehicle`. */
export class DriverDetailsController extends StateHolder<DriverDetailsEvent, DriverDetailsState> {
  constructor() {
    super({ kind: 'DriverDetailsInitial' })
  }

  protected async onEvent() {
    const failedBefore = this.state.kind === 'DriverDetailsFailed'
    const isLatest = this.newRequest()
    this.emit({ kind: 'DriverDetailsLoading' })
    const context = launchContext()
    try {
      const vehicle = await this.#find(context.vNo)
      if (!isLatest()) return
      if (!vehicle) return this.emit({ kind: 'DriverDetailsFailed' })
      context.currentVehicle = vehicle
      this.emit({ kind: 'DriverDetailsLoaded', vehicle })
    } catch (error) {
      if (isLatest()) this.emit({ kind: 'DriverDetailsFailed' })
      if (!failedBefore) throw error // a failed retry is no news
    }
  }

  async #find(number: string | null): Promise<VehicleSummary | undefined> {
    if (!number) return undefined
    const page = dataOf(await FetchVehicleListUseCase.call({ searchText: number }, this.closed))
    return page?.list.find(({ vNo }) => vNo === number)
  }
}
