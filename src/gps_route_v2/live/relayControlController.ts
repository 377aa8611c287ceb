import type { RelayStatusEnum } from '../../core/enums'
import { StateHolder } from '../../toolkit/stateHolder'

export type RelayControlEvent =
  | { kind: 'SendRelayCommand'; status: 'activating' | 'deactivating' }
  | { kind: 'RelayCommandTimedOut' | 'MarkRelayOn' | 'MarkRelayOff' }

export type RelayControlState =
  | { kind: 'RelayControlInitial' | 'RelayCommandSending' | 'RelayCommandDone' }
  | { kind: 'RelayCommandFailed'; title: string; message: string }

/** The relay that cuts the engine's supply. */
export class RelayControlController extends StateHolder<RelayControlEvent, RelayControlState> {
  relayStatus?: RelayStatusEnum

  constructor() {
    super({ kind: 'RelayControlInitial' })
  }

  protected onEvent(_event: RelayControlEvent) {}
}

/** Keeps the relay's status in step with the menus and the live location. */
export function useRelayStatus(): void {}
