import { Preferences } from '../platform/preferences'

type Hint = 'flutterShowNotificationCoachMark' | 'flutterShowSellerCoachMark'

/** Hints that this phone shows once. */
export const CoachMarkPreferences = {
  /** Tells whether the hint is still to be shown, and that from now on it isn't. */
  async take(hint: Hint): Promise<boolean> {
    try {
      const { value } = await Preferences.get({ key: hint })
      if (value === 'true') return false
      await Preferences.set({ key: hint, value: 'true' })
      return true
    } catch {
      return false // a phone that forgets would show it every time
    }
  },
}
