import { type ApiEnvelope, acceptedAnswer, Refusal } from '../../core/rest/apiResult'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import type { EmptyResult, GeofenceRequest } from '../api/geofences'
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
  | { kind: 'GeofenceSaveFailed'; order: GeofenceRequest; error: unknown }
  | { kind: 'GeofenceDeleted'; name: string }
  | { kind: 'GeofenceDeleteFailed'; name: string; error: unknown }

/**
 * Saves and deletes places. The list hears of it although the form has gone. An order that has failed for
 * want of an answer may still succeed.
 */
export class GeofenceCreateController extends StateHolder<GeofenceFormEvent, GeofenceFormState> {
  /** The owner has added a place since the module was opened. */
  fenceCreated = false

  constructor() {
    super({ kind: 'GeofenceFormIdle' })
  }

  protected async onEvent(event: GeofenceFormEvent) {
    this.emit({ kind: 'GeofenceSaving' })
    if (event.kind === 'GeofenceDeleteRequested') {
      const { name } = event
      return this.#follow(
        DeleteGeofenceUseCase.call(name).then(acceptedAnswer),
        () => this.emit({ kind: 'GeofenceDeleted', name }),
        error => this.emit({ kind: 'GeofenceDeleteFailed', name, error }),
      )
    }
    const { kind, order } = event
    const isNew = kind === 'GeofenceCreateSubmitted'
    await this.#follow(
      (isNew ? CreateGeofenceUseCase : UpdateGeofenceUseCase).call(order).then(acceptedAnswer),
      ({ success, message }) => {
        if (!success) throw new Refusal(message ?? undefined)
        this.fenceCreated ||= isNew
        this.emit({ kind: 'GeofenceSaved', order })
      },
      error => this.emit({ kind: 'GeofenceSaveFailed', order, error }),
    )
  }

  async #follow(
    answer: Promise<Answer>,
    onDone: (answer: Answer) => void,
    onFailed: (error: unknown) => void,
  ): Promise<void> {
    try {
      onDone(await answer)
    } catch (error) {
      onFailed(error)
      if (!(error instanceof CallFailure)) throw error
      if (error.late) await this.#follow(error.late as Promise<Answer>, onDone, onFailed)
    }
  }
}

type Answer = ApiEnvelope<EmptyResult>
