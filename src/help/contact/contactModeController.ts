import { settings } from '../../core/settings'
import { loads } from '../../toolkit/requestHolder'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { HelpHostBridge } from '../helpHostBridge'

/** How support is reached. The host's word may come after the first screen. */
export class ContactModeController extends loads('ContactMode', HelpHostBridge.isSupportByChat) {}

export function useContactMode(): 'call' | 'chat' {
  const state = useHolderState(useHolder(ContactModeController))
  const isByChat = state.kind === 'ContactModeLoaded' && state.data
  return isByChat || !settings.supportNumber ? 'chat' : 'call'
}
