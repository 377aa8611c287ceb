import { dataOf } from '../../core/rest/apiResult'
import { StateHolder } from '../../toolkit/stateHolder'
import { FetchVehicleListUseCase } from '../api/useCases'
import type { VehicleSummary } from '../api/vehicleSummary'
import { launchContext } from '../launchContext'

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
    this.emit({ kind: 'DriverDetailsLoading' })
    const context = launchContext()
    try {
      const page = dataOf(
        await FetchVehicleListUseCase.call({ searchText: context.vNo }, this.closed),
      )
      const vehicle = page?.list.find(({ vNo }) => vNo === context.vNo)
      if (!vehicle) return this.emit({ kind: 'DriverDetailsFailed' })
      context.currentVehicle = vehicle
      this.emit({ kind: 'DriverDetailsLoaded', vehicle })
    } catch (error) {
      this.emit({ kind: 'DriverDetailsFailed' })
      throw error
    }
  }
}
