import { acceptedAnswer, answerOf } from '../../core/rest/apiResult'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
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
  #saves: Promise<unknown> = Promise.resolve()

  constructor() {
    super({ kind: 'GeofenceAlertSaveIdle', enabled: true })
  }

  protected async onEvent({ kind, enabled }: GeofenceAlertEvent) {
    if (kind === 'GeofenceAlertsLoaded') {
      if (this.state.kind === 'GeofenceAlertSaving') return // the answer is older than his choice
      this.#saved = enabled
      return this.emit({ kind: 'GeofenceAlertSaveIdle', enabled })
    }
    const isLatest = this.newRequest()
    this.emit({ kind: 'GeofenceAlertSaving', enabled })
    // One after another, or an earlier choice may arrive last.
    const save = this.#saves.then(() => saveAlerts(enabled))
    this.#saves = save.catch(() => {})
    try {
      await save
      this.#saved = enabled
      if (isLatest()) this.emit({ kind: 'GeofenceAlertSaved', enabled })
    } catch (error) {
      if (isLatest()) {
        this.emit({ kind: 'GeofenceAlertSaveFailed', enabled: this.#saved, error })
        // The choice may have arrived, and only its answer been lost.
        const held = await fetchAlertsOn(this.closed).catch(() => null)
        if (held !== null && isLatest()) this.add({ kind: 'GeofenceAlertsLoaded', enabled: held })
      }
      if (!(error instanceof CallFailure)) throw error
    }
  }
}

/** Null where the service doesn't know the setting. */
export async function fetchAlertsOn(closed: AbortSignal): Promise<boolean | null> {
  const settings = answerOf(await FetchAlertSettingsUseCase.call(closed))
  const alerts = settings?.find(({ name }) => name === 'GEOFENCE')
  return alerts ? alerts.notificationEnabled === true : null
}

const saveAlerts = async (enabled: boolean) =>
  acceptedAnswer(
    await SaveAlertSettingsUseCase.call([{ name: 'GEOFENCE', notificationEnabled: enabled }]),
  )
