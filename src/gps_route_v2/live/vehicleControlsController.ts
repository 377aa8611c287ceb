/*
 * Types the events and the state for the opened truck's engine lock, siren and service mode, and a
 * holder that starts in VehicleControlsInitial.
 */
import type { ObdStatusEnum, StatusEnum } from '../../core/enums'
import { StateHolder } from '../../toolkit/stateHolder'

export type VehicleControlsEvent =
  | { kind: 'PrepareServiceDays' | 'ToggleSiren' | 'ToggleServiceMode' }
  | { kind: 'SelectServiceDay'; index: number }
  | { kind: 'ToggleEngineLock' }
  | {
      /**
       * Each reading is optional, so an update can carry some of them without the rest.
       */
      kind: 'VehicleFeatureUpdate'
      engineStatus?: StatusEnum
      sirenStatus?: StatusEnum
      serviceStatus?: StatusEnum
      /** km/h. */
      speedLimit?: number
      /** Seconds. */
      durations?: number[]
      lockState?: ObdStatusEnum
    }

/**
 * The state has one kind and carries no data.
 */
export type VehicleControlsState = { kind: 'VehicleControlsInitial' }

/** Engine lock, siren and service mode of the opened truck. */
export class VehicleControlsController extends StateHolder<
  VehicleControlsEvent,
  VehicleControlsState
> {
  constructor() {
    super({ kind: 'VehicleControlsInitial' })
  }

  protected onEvent(_event: VehicleControlsEvent) {}
}
