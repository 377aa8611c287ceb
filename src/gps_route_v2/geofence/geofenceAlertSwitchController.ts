import { answerOf, dataOf } from '../../core/rest/apiResult'
import type { Owner } from '../../core/rest/restClient'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import { currentOwner } from '../api/trackingRepository'
import { FetchAlertSettingsUseCase, SaveAlertSettingsUseCase } from '../api/useCases'

export type GeofenceAlertEvent = {
  /** 'GeofenceAlertsLoaded' tells what the service holds. */
  kind: 'GeofenceAlertSaveRequested' | 'GeofenceAlertsLoaded'
  enabled: boolean
}

export type GeofenceAlertState = { enabled: boolean } & (
  | { kind: 'GeofenceAlertSaveIdle' | 'GeofenceAlertSaving' | 'GeofenceAlertSaved' }
  | { kind: 'GeofenceAlertSaveFailed'; error: unknown }
)

/** Whether the owner is told when a truck enters or leaves his places. His last choice counts. */
export class GeofenceAlertSwitchController extends StateHolder<
  GeofenceAlertEvent,
  GeofenceAlertState
> {
  /** What the service holds. */
  #saved = true
  /** Whose choice it is: one that waits for an earlier one may go out after another owner has signed in. */
  #owner?: Owner

  constructor() {
    super({ kind: 'GeofenceAlertSaveIdle', enabled: true })
  }

  protected async onEvent({ kind, enabled }: GeofenceAlertEvent) {
    const isSaving = this.state.kind === 'GeofenceAlertSaving'
    if (kind === 'GeofenceAlertsLoaded') {
      if (isSaving) return // the answer is older than his choice
      this.#saved = enabled
      return this.emit({ kind: 'GeofenceAlertSaveIdle', enabled })
    }
    this.#owner = currentOwner()
    this.emit({ kind: 'GeofenceAlertSaving', enabled })
    if (!isSaving) await this.#save(enabled)
  }

  /** One after another, or an earlier choice may arrive last. Of those made meanwhile only the last goes out. */
  async #save(enabled: boolean): Promise<void> {
    let failure: unknown
    try {
      await this.#send(enabled)
      this.#saved = enabled
    } catch (error) {
      if (!(error instanceof CallFailure)) reportError(error)
      failure = error
    }
    const { enabled: wanted } = this.state
    if (wanted !== enabled) return this.#save(wanted)
    if (!failure) return this.emit({ kind: 'GeofenceAlertSaved', enabled })
    this.emit({ kind: 'GeofenceAlertSaveFailed', enabled: this.#saved, error: failure })
    const failed = this.state
    // The choice may have arrived, and only its answer been lost.
    const held = await fetchAlertsOn(this.closed).catch(() => null)
    if (held !== null && this.state === failed)
      this.emit({ kind: 'GeofenceAlertSaveIdle', enabled: (this.#saved = held) })
  }

  async #send(notificationEnabled: boolean) {
    const settings = [{ name: 'GEOFENCE', notificationEnabled }]
    answerOf(await SaveAlertSettingsUseCase.call(settings, { owner: this.#owner }))
  }
}

/** Null where the service doesn't know the setting. */
export async function fetchAlertsOn(closed: AbortSignal): Promise<boolean | null> {
  const settings = dataOf(await FetchAlertSettingsUseCase.call({ signal: closed }))
  const alerts = settings?.find(({ name }) => name === 'GEOFENCE')
  return alerts ? alerts.notificationEnabled === true : null
}
