import {
  type ApiEnvelope,
  type ApiResult,
  answerOf,
  dataOf,
  Refusal,
} from '../../core/rest/apiResult'
import type { CallOptions } from '../../core/rest/restClient'
import type { DeviceOrder } from '../../platform/bluetooth'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import type { DeviceResponseReport } from '../api/deviceCommands'
import { currentOwner } from '../api/trackingRepository'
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
  /** `request` is the next try, if there is one. */
  | { kind: 'UnlockRequestFailed'; request?: UnlockCommandEvent; error: unknown }
  | { kind: 'DriverTokenChecked'; isValid: boolean }

type Report = (
  report: DeviceResponseReport,
  options: CallOptions,
) => Promise<ApiResult<ApiEnvelope<unknown>>>

/** What the service does for an unlock: it gives the command, checks links, and hears the reply. */
export class UnlockCommandController extends StateHolder<UnlockCommandEvent, UnlockCommandState> {
  #retriesLeft = 2
  #command?: DeviceOrder
  /** The driver's way in. */
  #link?: UnlockCommandEvent
  /** The reply may come when another owner is signed in. */
  #owner = currentOwner()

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
      const request = this.#nextTry(event, error)
      this.emit({ kind: 'UnlockRequestFailed', request, error })
      if (!(error instanceof CallFailure)) throw error
    }
  }

  async #carryOut(event: UnlockCommandEvent) {
    switch (event.kind) {
      case 'FetchUnlockCommand': {
        const query = { ...event.target, feature: 'UNLOCK' }
        const answer = dataOf(await FetchDeviceCommandUseCase.call(query, { signal: this.closed }))
        const { command, serviceId, charId } = answer ?? {}
        if (!command || !serviceId || !charId) throw new CallFailure('The command is incomplete')
        this.#command = { command, serviceId, charId }
        return this.emit({ kind: 'UnlockCommandLoaded', command: this.#command })
      }
      case 'ReportDeviceResponse': {
        const { target, reply: deviceResponse } = event
        const report = { ...target, feature: 'UNLOCK', deviceResponse }
        const { success } = answerOf(await this.report(report, { owner: this.#owner }))
        if (!success) throw new CallFailure('The service has not taken the reply')
        return this.emit({ kind: 'UnlockReported' })
      }
      case 'VerifyDriverToken': {
        this.#link = event
        const result = await VerifyDriverTokenUseCase.call(event.token, { signal: this.closed })
        if (result.kind === 'ApiFailure') throw result.error
        return this.emit({ kind: 'DriverTokenChecked', isValid: result.data.success === true })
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

  /** What failed is sent again. A tracker that has refused gets its command anew: the driver by his link, the owner once. */
  #nextTry(event: UnlockCommandEvent, error: unknown): UnlockCommandEvent | undefined {
    const isByTracker = error instanceof Refusal && !error.response // or the service has refused
    if (event.kind !== 'ReportDeviceResponse' || !isByTracker) return event
    if (this.#link) return this.#link
    return this.#retriesLeft > 1 ? { kind: 'RetryUnlock' } : undefined
  }
}
