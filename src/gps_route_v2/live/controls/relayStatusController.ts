import type { RelayStatusEnum } from '../../../core/enums'
import { dataOf } from '../../../core/rest/apiResult'
import { CallFailure } from '../../../toolkit/requestHolder'
import { StateHolder } from '../../../toolkit/stateHolder'
import { failureText } from '../../../widgets/LoadView'
import { openedTruck } from '../../api/trackingRepository'
import { FetchVehicleMenusUseCase } from '../../api/useCases'
import type { StaticMenuItem, VehicleMenuSet } from '../../api/vehicleMenus'
import { RELAY_PATIENCE_MS, relaySession } from './relaySession'

export type RelayStatusEvent =
  | { kind: 'LoadRelayStatus'; showLoading: boolean }
  | {
      kind: 'RelayStateChanged'
      relayState: RelayStatusEnum
      /** The command was lost: back to the state before it. */
      revert?: boolean
      /** Whether the relay is on by the truck's own word. */
      confirmed?: boolean
    }

export type RelayStatusControllerState =
  | { kind: 'RelayStatusInitial' | 'RelayStatusLoading' }
  | { kind: 'RelayStatusLoaded'; menuSet: VehicleMenuSet }
  /** With what the owner is told. */
  | { kind: 'RelayStatusFailed'; message: string }

/** The truck's menus, whose relay entry tells of a command that is still under way. */
export class RelayStatusController extends StateHolder<
  RelayStatusEvent,
  RelayStatusControllerState
> {
  menuSet?: VehicleMenuSet
  /** Epoch milliseconds; for a relay command that was under way when the menus were loaded. */
  relayCommandSentAt?: number

  constructor() {
    super({ kind: 'RelayStatusInitial' })
  }

  protected async onEvent(event: RelayStatusEvent) {
    if (event.kind === 'RelayStateChanged') return this.#show(item => changed(item, event))
    if (event.showLoading) this.emit({ kind: 'RelayStatusLoading' })
    const isLatest = this.newRequest()
    try {
      await this.#load(isLatest)
    } catch (error) {
      if (isLatest()) this.emit({ kind: 'RelayStatusFailed', message: failureText(error) })
      if (!(error instanceof CallFailure)) throw error
    }
  }

  async #load(isLatest: () => boolean) {
    const { vId, vNo } = await openedTruck()
    if (vId === null) throw new CallFailure('The host named no vehicle')
    const query = { vehicleId: vId, excludeList: ['INSIGHTS'] }
    const menuSet = dataOf(await FetchVehicleMenusUseCase.call(query, { signal: this.closed }))
    if (!menuSet) throw new CallFailure('The answer holds no menus')
    const pending = await relaySession.pendingOf(vNo)
    if (!isLatest()) return
    this.menuSet = menuSet
    this.relayCommandSentAt = pending?.expiryEpocTime
      ? pending.expiryEpocTime - RELAY_PATIENCE_MS
      : undefined
    this.#show(item => {
      const wasOff = pending?.oldRelayStatus
      if (wasOff === true && item.status === 'OFF') return underWay(item, 'activating')
      if (wasOff === false && item.status === 'ON') return underWay(item, 'deactivating')
      return item
    })
  }

  #show(relayItem: (item: StaticMenuItem) => StaticMenuItem) {
    if (!this.menuSet) return
    const { static_bottom_menu: menu } = this.menuSet
    const items = menu?.items.map(item => (item.key === 'relay' ? relayItem(item) : item))
    this.menuSet = { ...this.menuSet, static_bottom_menu: items ? { items } : menu }
    this.emit({ kind: 'RelayStatusLoaded', menuSet: this.menuSet })
  }
}

function changed(
  item: StaticMenuItem,
  { relayState, revert, confirmed }: Extract<RelayStatusEvent, { kind: 'RelayStateChanged' }>,
): StaticMenuItem {
  if (relayState === 'on' || relayState === 'off') return item
  const turnsOn = relayState === 'activating'
  if (revert) return { ...item, status: turnsOn ? 'OFF' : 'ON', text: 'Relay' }
  if (confirmed === turnsOn) return { ...item, status: turnsOn ? 'ON' : 'OFF', text: 'Relay' }
  return underWay(item, relayState)
}

const underWay = (item: StaticMenuItem, relayState: 'activating' | 'deactivating') => ({
  ...item,
  status: null,
  text: relayState === 'activating' ? 'Activating' : 'Deactivating',
})
