import { lateScreen } from '../../toolkit/lateScreen'

/** Most owners begin with buying. */
export const SellLandingScreen = lateScreen(
  async () => (await import('./landing/SellLanding')).SellLanding,
)
