import type { useNavigator } from '../../toolkit/navigator'

/** Opens over the live screen, also over another of its sheets. */
export function openShareLiveLocationSheet(_navigator: ReturnType<typeof useNavigator>): void {}
