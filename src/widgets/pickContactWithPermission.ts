import { type Contact, pickContact } from '../platform/contacts'
import type { PageOpener } from '../toolkit/navigator'
import { type PermissionPopupContent, showSettingsPopup } from './PermissionPopup'

/**
 * Lets the owner pick a contact. None when he cancels or refuses; once he has refused for good, a
 * pop-up leads to the phone's settings.
 */
export async function pickContactWithPermission(
  navigator: PageOpener,
  popup: Partial<PermissionPopupContent> = {},
): Promise<Contact | undefined> {
  const answer = await pickContact()
  if (answer !== 'refused for good') return answer
  showSettingsPopup(navigator, {
    message: 'You need to grant access to contacts in settings to use contacts in the app',
    ...popup,
  })
  return undefined
}
