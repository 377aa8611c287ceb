import {
  type ApiEnvelope,
  acceptedAnswer,
  dataOf,
  mayHaveArrived,
  Refusal,
} from '../../core/rest/apiResult'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import type { EmptyResult, GeofenceRequest } from '../api/geofences'
import {
  CreateGeofenceUseCase,
  DeleteGeofenceUseCase,
  FetchAllGeofencesUseCase,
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
  /** Of a place whose saving got no answer, and may have been done. */
  #lostName?: string | null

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
      this.#save(isNew, order),
      ({ success, message }) => {
        if (!success) throw new Refusal(message ?? undefined)
        this.fenceCreated ||= isNew
        this.emit({ kind: 'GeofenceSaved', order })
      },
      error => this.emit({ kind: 'GeofenceSaveFailed', order, error }),
    )
  }

  /** An order that is refused because it was carried out before has succeeded. */
  async #save(isNew: boolean, order: GeofenceRequest): Promise<Answer> {
    try {
      return acceptedAnswer(
        await (isNew ? CreateGeofenceUseCase : UpdateGeofenceUseCase).call(order),
      )
    } catch (error) {
      if (mayHaveArrived(error)) this.#lostName = order.name
      const isRepeated = error instanceof Refusal && order.name === this.#lostName
      if (isRepeated && (await isHeld(order))) return { success: true, message: null, data: {} }
      throw error
    }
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

async function isHeld({ name, lat, long, radius }: GeofenceRequest): Promise<boolean> {
  const held = dataOf(await FetchAllGeofencesUseCase.call())?.geofences.find(
    fence => fence.name === name,
  )
  if (held?.radius !== radius) return false
  const [heldLong = NaN, heldLat = NaN] = held.centerLocation
  return Math.hypot(heldLong - long, heldLat - lat) < 0.0001 // the service may round them
}
