import { StateHolder } from '../../../toolkit/stateHolder'

type FlagToggleEvent = { kind: 'ClearFlag' | 'SetFlag' }
type FlagToggleState = { kind: 'FlagToggleInitial' | 'FlagCleared' | 'FlagSet' }

/** Whether the panel may stand open: not while a finger is on the map. */
export class FlagToggleController extends StateHolder<FlagToggleEvent, FlagToggleState> {
  flag = true

  constructor() {
    super({ kind: 'FlagToggleInitial' })
  }

  protected onEvent(event: FlagToggleEvent) {
    this.flag = event.kind === 'SetFlag'
    this.emit({ kind: this.flag ? 'FlagSet' : 'FlagCleared' })
  }
}
