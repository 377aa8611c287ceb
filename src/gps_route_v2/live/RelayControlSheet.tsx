import type { useNavigator } from '../../toolkit/navigator'

/** Opens over the live screen. */
export function openRelaySheet(_navigator: ReturnType<typeof useNavigator>): void {}
