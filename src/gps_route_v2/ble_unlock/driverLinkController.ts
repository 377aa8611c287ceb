import type { LinkError, LinkProgress, LinkSuccess } from '../../core/enums'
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
  | { kind: 'DriverLinkFailed'; error: LinkError; number?: string }

type Truck = { vehicleId: number; vehicleNo: string; macId: string | null }

/** Sends a driver the link that unlocks the engine. One request at a time. */
export class DriverLinkController extends StateHolder<DriverLinkEvent, DriverLinkState> {
  constructor(private readonly truck: Truck) {
    super({ kind: 'DriverLinkInitial' })
  }

  protected async onEvent(event: DriverLinkEvent) {
    if (this.state.kind === 'DriverLinkInProgress') return
    switch (event.kind) {
      case 'SendLinkToNumber':
        return this.#send(event.number)
      case 'GenerateLinkForWhatsApp':
        return this.#generate()
      case 'RequestResend':
        return this.emit({ kind: 'DriverLinkResendRequested' })
      case 'WhatsAppLinkShared':
        return this.emit({ kind: 'DriverLinkSucceeded', success: 'whatsappSuccess' })
    }
  }

  async #send(number: string) {
    if (!/^\d{10}$/.test(number)) return this.emit({ kind: 'DriverLinkInvalidNumber', number })
    this.emit({ kind: 'DriverLinkInProgress', progress: 'linkSendProgress' })
    try {
      const result = await ShareDriverLinkUseCase.call(this.#request(number))
      if (result.kind === 'ApiSuccess' && result.data.success)
        return this.emit({ kind: 'DriverLinkSucceeded', success: 'sendSuccess', number })
      this.emit({ kind: 'DriverLinkFailed', error: 'linkSendError', number })
    } catch (error) {
      this.emit({ kind: 'DriverLinkFailed', error: 'linkSendError', number })
      throw error
    }
  }

  async #generate() {
    this.emit({ kind: 'DriverLinkInProgress', progress: 'linkGenProgress' })
    try {
      const result = await GenerateDriverLinkUseCase.call(this.#request(null))
      const { success, data } = result.kind === 'ApiSuccess' ? result.data : {}
      if (success && data)
        return this.emit({ kind: 'DriverLinkGenerated', message: data.messageText ?? '' })
      this.emit({ kind: 'DriverLinkFailed', error: 'linkGenError' })
    } catch (error) {
      this.emit({ kind: 'DriverLinkFailed', error: 'linkGenError' })
      throw error
    }
  }

  #request(phoneNum: string | null) {
    return { ...this.truck, phoneNum, feature: 'UNLOCK' }
  }
}
