import { acceptedAnswer } from '../../core/rest/apiResult'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import { failureText } from '../../widgets/LoadView'
import type { GeofenceRequest } from '../api/geofences'
import {
  CreateGeofenceUseCase,
  DeleteGeofenceUseCase,
  UpdateGeofenceUseCase,
} from '../api/useCases'

export type GeofenceFormEvent =
  | { kind: 'GeofenceCreateSubmitted' | 'GeofenceUpdateSubmitted'; order: GeofenceRequest }
  | { kind: 'GeofenceDeleteRequested'; name: string }

export type GeofenceFormState =
  | { kind: 'GeofenceFormIdle' | 'GeofenceSaving' }
  | { kind: 'GeofenceSaved'; order: GeofenceRequest }
  /** Refused: the same order will not do. */
  | { kind: 'GeofenceSaveRefused' | 'GeofenceSaveFailed'; order: GeofenceRequest; message: string }
  | { kind: 'GeofenceDeleted'; name: string }
  | { kind: 'GeofenceDeleteFailed'; name: string; message: string }

/** Saves and deletes places. The list hears of it although the form has gone. */
export class GeofenceCreateController extends StateHolder<GeofenceFormEvent, GeofenceFormState> {
  /** The owner has added a place since the module was opened. */
  fenceCreated = false

  constructor() {
    super({ kind: 'GeofenceFormIdle' })
  }

  protected async onEvent(event: GeofenceFormEvent) {
    this.emit({ kind: 'GeofenceSaving' })
    if (event.kind === 'GeofenceDeleteRequested') return this.#delete(event.name)
    const { kind, order } = event
    const isNew = kind === 'GeofenceCreateSubmitted'
    try {
      const result = await (isNew ? CreateGeofenceUseCase : UpdateGeofenceUseCase).call(order)
      if (result.kind === 'ApiFailure') throw result.error
      const { success, message } = result.data
      if (!success) {
        const reason = message || 'Some error occurred!'
        return this.emit({ kind: 'GeofenceSaveRefused', order, message: reason })
      }
      this.fenceCreated ||= isNew
      this.emit({ kind: 'GeofenceSaved', order })
    } catch (error) {
      this.emit({ kind: 'GeofenceSaveFailed', order, message: failureText(error) })
      if (!(error instanceof CallFailure)) throw error
    }
  }

  async #delete(name: string) {
    try {
      acceptedAnswer(await DeleteGeofenceUseCase.call(name))
      this.emit({ kind: 'GeofenceDeleted', name })
    } catch (error) {
      this.emit({ kind: 'GeofenceDeleteFailed', name, message: failureText(error) })
      if (!(error instanceof CallFailure)) throw error
    }
  }
}
