import type { ApiEnvelope, ApiResult, RestError } from '../../core/rest/apiResult'
import type { DeviceOrder } from '../../platform/bluetooth'
import { StateHolder } from '../../toolkit/stateHolder'
import type { DeviceResponseReport } from '../api/deviceCommands'
import { FetchDeviceCommandUseCase, VerifyDriverTokenUseCase } from '../api/useCases'

/** The truck and its tracker, as the services know them. */
export type UnlockTarget = { vehicleId: number | null; macId: string }

export type UnlockCommandEvent =
  | { kind: 'FetchUnlockCommand'; target: UnlockTarget }
  | { kind: 'ReportDeviceResponse'; target: UnlockTarget; reply: string }
  | { kind: 'VerifyDriverToken'; token: string }
  | { kind: 'RetryUnlock' }

export type UnlockCommandState =
  | { kind: 'UnlockCommandInitial' | 'UnlockReported' }
  | { kind: 'UnlockCommandLoaded'; command: DeviceOrder }
  | { kind: 'UnlockRetry'; retriesLeft: number; command: DeviceOrder }
  | { kind: 'UnlockRequestFailed'; request: UnlockCommandEvent; error?: RestError }
  | { kind: 'DriverTokenChecked'; isValid: boolean }

type Report = (report: DeviceResponseReport) => Promise<ApiResult<ApiEnvelope<unknown>>>

/** What the service does for an unlock: it gives the command, checks links, and hears the reply. */
export class UnlockCommandController extends StateHolder<UnlockCommandEvent, UnlockCommandState> {
  #retriesLeft = 2
  #command?: DeviceOrder

  constructor(private readonly report: Report) {
    super({ kind: 'UnlockCommandInitial' })
  }

  /** No event, as the reply must arrive also when the screen has gone. */
  reportReply(target: UnlockTarget, reply: string): void {
    this.onEvent({ kind: 'ReportDeviceResponse', target, reply }).catch(reportError)
  }

  protected async onEvent(event: UnlockCommandEvent) {
    if (this.state.kind === 'UnlockRequestFailed') this.emit({ kind: 'UnlockCommandInitial' })
    try {
      await this.#carryOut(event)
    } catch (error) {
      this.emit({ kind: 'UnlockRequestFailed', request: event })
      throw error
    }
  }

  async #carryOut(event: UnlockCommandEvent) {
    switch (event.kind) {
      case 'FetchUnlockCommand': {
        const query = { ...event.target, feature: 'UNLOCK' }
        const result = await FetchDeviceCommandUseCase.call(query, this.closed)
        const { command, serviceId, charId } = dataIn(result) ?? {}
        if (!command || !serviceId || !charId) return this.#fail(event, result)
        this.#command = { command, serviceId, charId }
        return this.emit({ kind: 'UnlockCommandLoaded', command: this.#command })
      }
      case 'ReportDeviceResponse': {
        const { target, reply: deviceResponse } = event
        const result = await this.report({ ...target, feature: 'UNLOCK', deviceResponse })
        if (!isAccepted(result)) return this.#fail(event, result)
        return this.emit({ kind: 'UnlockReported' })
      }
      case 'VerifyDriverToken': {
        const result = await VerifyDriverTokenUseCase.call(event.token, this.closed)
        if (result.kind === 'ApiFailure') return this.#fail(event, result)
        return this.emit({ kind: 'DriverTokenChecked', isValid: isAccepted(result) })
      }
      case 'RetryUnlock':
        if (this.#retriesLeft <= 0 || !this.#command) return
        this.#retriesLeft--
        return this.emit({
          kind: 'UnlockRetry',
          retriesLeft: this.#retriesLeft,
          command: this.#command,
        })
    }
  }

  #fail(request: UnlockCommandEvent, result: ApiResult<unknown>) {
    const error = result.kind === 'ApiFailure' ? result.error : undefined
    this.emit({ kind: 'UnlockRequestFailed', request, error })
  }
}

const isAccepted = (result: ApiResult<ApiEnvelope<unknown>>) =>
  result.kind === 'ApiSuccess' && result.data.success === true

const dataIn = <Data>(result: ApiResult<ApiEnvelope<Data>>) =>
  result.kind === 'ApiSuccess' ? result.data.data : null
