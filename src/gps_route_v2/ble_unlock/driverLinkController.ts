/*
 * Has the unlock link sent to a driver's number, or generates its message for sharing over
 * WhatsApp. Both ways go from an in-progress state to a result or to DriverLinkFailed, which
 * carries the failure for the page to explain. The in-progress state also serves as the lock
 * against a second request.
 */
import type { LinkError, LinkProgress, LinkSuccess } from '../../core/enums'
import { answerOf, dataOf } from '../../core/rest/apiResult'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import { GenerateDriverLinkUseCase, ShareDriverLinkUseCase } from '../api/useCases'

export type DriverLinkEvent =
  | { kind: 'SendLinkToNumber'; number: string }
  | { kind: 'GenerateLinkForWhatsApp' | 'RequestResend' | 'WhatsAppLinkShared' }

export type DriverLinkState =
  | { kind: 'DriverLinkInitial' | 'DriverLinkResendRequested' }
  | { kind: 'DriverLinkInProgress'; progress: LinkProgress }
  | { kind: 'DriverLinkInvalidNumber'; number: string }
  | { kind: 'DriverLinkGenerated'; message: string }
  | { kind: 'DriverLinkSucceeded'; success: LinkSuccess; number?: string }
  | { kind: 'DriverLinkFailed'; error: LinkError; number?: string; failure: unknown }

type Truck = { vehicleId: number; vehicleNo: string; macId: string | null }

/** Sends a driver the link that unlocks the engine. One request at a time. */
export class DriverLinkController extends StateHolder<DriverLinkEvent, DriverLinkState> {
  constructor(private readonly truck: Truck) {
    super({ kind: 'DriverLinkInitial' })
  }

  protected async onEvent(event: DriverLinkEvent) {
    // Events that arrive during a request are dropped, not queued.
    if (this.state.kind === 'DriverLinkInProgress') return
    switch (event.kind) {
      case 'SendLinkToNumber':
        return this.#send(event.number)
      case 'GenerateLinkForWhatsApp':
        return this.#generate()
      case 'RequestResend':
        return this.emit({ kind: 'DriverLinkResendRequested' })
      // A generated message isn't a success yet; this event reports that it was shared, and the
      // state then carries no number.
      case 'WhatsAppLinkShared':
        return this.emit({ kind: 'DriverLinkSucceeded', success: 'whatsappSuccess' })
    }
  }

  async #send(number: string) {
    // Exactly ten digits pass. Eleven digits, a space or a leading plus sign end here, before any
    // request is made.
    if (!/^\d{10}$/.test(number)) return this.emit({ kind: 'DriverLinkInvalidNumber', number })
    this.emit({ kind: 'DriverLinkInProgress', progress: 'linkSendProgress' })
    try {
      const { success } = answerOf(await ShareDriverLinkUseCase.call(this.#request(number)))
      // Thrown inside the try, so a plain "no" takes the same path as a failed call.
      if (!success) throw new CallFailure('The link is not sent')
      this.emit({ kind: 'DriverLinkSucceeded', success: 'sendSuccess', number })
    } catch (failure) {
      this.emit({ kind: 'DriverLinkFailed', error: 'linkSendError', number, failure })
      // A CallFailure is fully handled by the failed state. Anything else is thrown on, but after
      // the emit; otherwise the state would stay in progress and block all later events.
      if (!(failure instanceof CallFailure)) throw failure
    }
  }

  async #generate() {
    this.emit({ kind: 'DriverLinkInProgress', progress: 'linkGenProgress' })
    try {
      const link = dataOf(await GenerateDriverLinkUseCase.call(this.#request(null)))
      const message = link?.messageText?.trim()
      // A missing answer, a missing text and one of mere spaces all count as failure, so
      // DriverLinkGenerated has a message to share.
      if (!message) throw new CallFailure('The answer holds no link')
      this.emit({ kind: 'DriverLinkGenerated', message })
    } catch (failure) {
      this.emit({ kind: 'DriverLinkFailed', error: 'linkGenError', failure })
      if (!(failure instanceof CallFailure)) throw failure
    }
  }

  /**
   * The number is null when the link is generated for WhatsApp, where the recipient isn't known
   * here.
   */
  #request(phoneNum: string | null) {
    return { ...this.truck, phoneNum, feature: 'UNLOCK' }
  }
}
