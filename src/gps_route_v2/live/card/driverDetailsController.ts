import { dataOrNull } from '../../../core/rest/apiResult'
import { read } from '../../../core/rest/kinds'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { StateHolder } from '../../../toolkit/stateHolder'
import { openedTruck } from '../../api/trackingRepository'
import { FetchVehicleListUseCase } from '../../api/useCases'
import { type VehicleBottomMessage, VehicleSummary } from '../../api/vehicleSummary'

type DriverDetailsEvent =
  /** Without `showLoading` the owner sees nothing of it until the answer comes. */
  { kind: 'RefreshDriverDetails'; showLoading: boolean } | { kind: 'CloseBanner' }

export type DriverDetailsState = {
  kind:
    | 'DriverDetailsInitial'
    | 'DriverDetailsLoading'
    | 'DriverDetailsLoaded'
    | 'DriverDetailsFailed'
  /** The opened truck as the vehicle list had it last; empty until it was found there. */
  currentVehicle: VehicleSummary
}

/** Finds the opened truck in the vehicle list. */
export class DriverDetailsController extends StateHolder<DriverDetailsEvent, DriverDetailsState> {
  #closedBanner: VehicleBottomMessage | null = null

  constructor() {
    super({ kind: 'DriverDetailsInitial', currentVehicle: read(VehicleSummary, {}) })
  }

  protected async onEvent(event: DriverDetailsEvent) {
    if (event.kind === 'CloseBanner') return this.#closeBanner()
    const failedBefore = this.state.kind === 'DriverDetailsFailed'
    const isLatest = this.newRequest()
    if (event.showLoading) this.#turn('DriverDetailsLoading')
    try {
      const vehicle = await this.#find()
      if (!isLatest()) return
      if (vehicle) this.#turn('DriverDetailsLoaded', this.#withoutClosedBanner(vehicle))
      else this.#turn('DriverDetailsFailed')
    } catch (error) {
      if (isLatest()) this.#turn('DriverDetailsFailed')
      if (!failedBefore) throw error // a failed retry is no news
    }
  }

  #turn(kind: DriverDetailsState['kind'], currentVehicle = this.state.currentVehicle) {
    this.emit({ kind, currentVehicle })
  }

  async #find(): Promise<VehicleSummary | undefined> {
    const { vNo: number } = await openedTruck()
    if (!number) return undefined
    const page = dataOrNull(
      await FetchVehicleListUseCase.call({ searchText: number }, { signal: this.closed }),
    )
    return page?.list.find(({ vNo }) => vNo === number)
  }

  #closeBanner() {
    const { kind, currentVehicle } = this.state
    this.#closedBanner = currentVehicle.bottomMessage
    this.#turn(kind, this.#withoutClosedBanner(currentVehicle))
  }

  /** It stays closed until it has something new to say. */
  #withoutClosedBanner(vehicle: VehicleSummary): VehicleSummary {
    const [shown, closed] = [vehicle.bottomMessage, this.#closedBanner]
    const isClosed =
      shown?.messageCategory === closed?.messageCategory && shown?.message === closed?.message
    return isClosed ? { ...vehicle, bottomMessage: null } : vehicle
  }
}

/** The opened truck as the vehicle list has it, drawn anew with each change. */
export const useCurrentVehicle = () =>
  useHolderState(useHolder(DriverDetailsController)).currentVehicle
