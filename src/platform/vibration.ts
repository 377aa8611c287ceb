import { registerPlugin } from '@capacitor/core'
import type { HapticsPlugin } from '@capacitor/haptics'
import { HapticsWeb } from '@capacitor/haptics/dist/esm/web'

const Haptics = registerPlugin<HapticsPlugin>('Haptics', { web: () => new HapticsWeb() })

export async function vibrate(milliseconds: number): Promise<void> {
  await Haptics.vibrate({ duration: milliseconds }).catch(() => {}) // not every phone can
}
