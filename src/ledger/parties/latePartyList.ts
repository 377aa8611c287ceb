/*
 * Hands out the party list screen through a dynamic import.
 */
import { lateScreen } from '../../toolkit/lateScreen'

export const PartyListScreen = lateScreen(
  async () => (await import('./PartyListScreen')).PartyListScreen,
)
