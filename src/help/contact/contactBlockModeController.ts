import { StateHolder } from '../../toolkit/stateHolder'

type ContactBlockMode = 'ContactBlockFull' | 'ContactBlockCompact' | 'ContactBlockHidden'

/** How much of the contact button the tickets leave room for. */
export class ContactBlockModeController extends StateHolder<ContactBlockMode, ContactBlockMode> {
  constructor() {
    super('ContactBlockFull')
  }

  protected onEvent(mode: ContactBlockMode) {
    this.emit(mode)
  }
}
