import { registerPlugin } from '@capacitor/core'
import type { ContactPayload, ContactsPlugin } from '@capacitor-community/contacts'
import { onForegroundChange } from './foreground'

const Contacts = registerPlugin<ContactsPlugin>('Contacts')

/** Each is empty when the phone knows none. */
export type Contact = { name: string; phone: string }

/** 'refused for good': the phone won't ask again, only its settings can allow it. */
type ContactAnswer = Contact | 'refused for good' | undefined

/** How long the phone may take to hand over the contact once the owner is back. */
const HAND_OVER_MS = 1000

/** Lets the owner pick one of the phone's contacts. None when he changes his mind. */
export async function pickContact(): Promise<ContactAnswer> {
  try {
    const { contacts: permission } = await Contacts.requestPermissions()
    if (permission === 'denied') return 'refused for good'
    if (permission !== 'granted' && permission !== 'limited') return undefined
    const picked = await Promise.race([
      Contacts.pickContact({ projection: { name: true, phones: true } }),
      ownerIsBack(),
    ])
    return picked && contactOf(picked.contact)
  } catch {
    return undefined
  }
}

/**
 * The phone never answers when the owner leaves its list without a contact. He is also "back" from its
 * question for the permission, before the list has come.
 */
function ownerIsBack(): Promise<undefined> {
  return new Promise(resolve => {
    let hasLeft = false
    const stop = onForegroundChange(inForeground => {
      if (!inForeground) hasLeft = true
      else if (hasLeft) {
        stop()
        setTimeout(resolve, HAND_OVER_MS)
      }
    })
  })
}

function contactOf({ name, phones = [] }: ContactPayload): Contact {
  const numbered = phones.filter(({ number }) => number)
  const phone =
    numbered.find(({ isPrimary }) => isPrimary) ??
    numbered.find(({ type }) => type === 'mobile') ??
    numbered[0]
  return { name: name?.display ?? '', phone: phone?.number ?? '' }
}
