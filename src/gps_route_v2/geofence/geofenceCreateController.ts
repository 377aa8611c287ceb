import { answerOf, Refusal } from '../../core/rest/apiResult'
import { follow } from '../../core/rest/changes'
import type { Owner } from '../../core/rest/restClient'
import { StateHolder } from '../../toolkit/stateHolder'
import { failureText } from '../../widgets/LoadView'
import { tellOwner } from '../../widgets/tellOwner'
import type { GeofenceRequest } from '../api/geofences'
import { currentOwner } from '../api/trackingRepository'
import {
  CreateGeofenceUseCase,
  DeleteGeofenceUseCase,
  UpdateGeofenceUseCase,
} from '../api/useCases'

export type GeofenceOrder = {
  name: string
  /**
   * What to save. Some of it has yet to be looked up: it is saved once that is done, for the owner who has
   * asked for it, also when he has left by then.
   */
  place: Promise<GeofenceRequest>
}

export type GeofenceFormEvent =
  | { kind: 'GeofenceCreateSubmitted' | 'GeofenceUpdateSubmitted'; order: GeofenceOrder }
  | { kind: 'GeofenceDeleteRequested'; name: string }

export type GeofenceFormState =
  | { kind: 'GeofenceFormIdle' | 'GeofenceSaving' }
  | { kind: 'GeofenceSaved'; order: GeofenceOrder; place: GeofenceRequest }
  | { kind: 'GeofenceSaveFailed'; order: GeofenceOrder; error: unknown }
  | { kind: 'GeofenceDeleted'; name: string }
  | { kind: 'GeofenceDeleteFailed'; name: string; error: unknown }

/**
 * Saves and deletes places. The list hears of it although the form has gone. An order that has failed for
 * want of an answer may still succeed.
 */
export class GeofenceCreateController extends StateHolder<GeofenceFormEvent, GeofenceFormState> {
  /** The owner has added a place since the module was opened. */
  fenceCreated = false
  #deleting = new Set<string>()

  constructor() {
    super({ kind: 'GeofenceFormIdle' })
  }

  protected async onEvent(event: GeofenceFormEvent) {
    if (event.kind === 'GeofenceDeleteRequested') return this.#delete(event.name)
    this.emit({ kind: 'GeofenceSaving' })
    const { kind, order } = event
    const owner = currentOwner()
    await follow(
      order.place.then(place => save(place, owner)),
      place => {
        this.fenceCreated ||= kind === 'GeofenceCreateSubmitted'
        this.emit({ kind: 'GeofenceSaved', order, place })
      },
      error => {
        this.emit({ kind: 'GeofenceSaveFailed', order, error })
        if (this.closed.aborted) void tellOwner(owner, `${order.name}: ${failureText(error)}`)
      },
    )
  }

  /** Once at a time: the second order would be refused for a place that has gone. */
  async #delete(name: string) {
    if (this.#deleting.has(name)) return
    this.#deleting.add(name)
    this.emit({ kind: 'GeofenceSaving' })
    await follow(
      DeleteGeofenceUseCase.call(name).then(answerOf),
      () => {
        this.#deleting.delete(name)
        this.emit({ kind: 'GeofenceDeleted', name })
      },
      error => {
        this.#deleting.delete(name)
        this.emit({ kind: 'GeofenceDeleteFailed', name, error })
      },
    )
  }
}

async function save(place: GeofenceRequest, owner: Owner): Promise<GeofenceRequest> {
  const { call } = place.prevName == null ? CreateGeofenceUseCase : UpdateGeofenceUseCase
  const { success, message } = answerOf(await call(place, { owner }))
  if (!success) throw new Refusal(message ?? undefined)
  return place
}
