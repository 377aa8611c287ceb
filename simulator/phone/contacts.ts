/*
 * Answers a page's calls about contacts from a fixed phone book. A pick first asks for the
 * permission, then shows the entries to the owner, and the one chosen is cut down to the fields
 * that the page's projection wants. The permission calls only read or ask through the phone, which
 * keeps the answer.
 */
import type {
  ContactPayload,
  PhonePayload,
  PhoneType,
  PickContactOptions,
  Projection,
} from '@capacitor-community/contacts'
import { type Plugin, PluginError, unanswered } from './plugin'

export const contacts: Plugin = {
  checkPermissions: phone => ({ contacts: phone.permission('contacts') }),
  requestPermissions(phone) {
    phone.ask('contacts')
    return { contacts: phone.permission('contacts') }
  },
  async pickContact(phone, { projection }: PickContactOptions) {
    if (!phone.ask('contacts')) throw new PluginError('Permission is required to access contacts.')
    const people = phoneBook.map(contact => {
      // An entry without phones joins to an empty string, which is falsy, so its note becomes 'No
      // number'.
      const numbers = contact.phones.map(({ number }) => number).join(', ')
      return { ...contact, note: numbers || 'No number' }
    })
    // Going back gives an empty list, so `picked` is undefined and the page's call stays pending
    // instead of failing.
    const [picked] = await phone.letOwnerPick('Contacts', people)
    return picked ? { contact: projected(picked, projection) } : unanswered
  },
}

type Entry = { name: string; phones: PhonePayload[] }

const entry = (name: string, numbers: Partial<Record<`${PhoneType}`, string>> = {}): Entry => ({
  name,
  phones: Object.entries(numbers).map(([type, number]) => ({
    type: type as PhoneType,
    label: null,
    isPrimary: false,
    number,
  })),
})

const phoneBook = [
  entry('Ramesh Yadav', { mobile: '+91 90000 10010' }),
  entry('Anil garage', { work: '0124-4012345' }),
  entry('Gurpreet Singh', { home: '011 2345 6789', mobile: '098765 43210' }),
  entry('Murugan Selvam', { mobile: '+919840012345' }),
  entry('Toll helpline', { work: '1033' }),
  entry('Vijay'),
  entry('सुनीता देवी', { mobile: '98110-22334' }),
]

function projected({ name, phones }: Entry, wanted: Projection): ContactPayload {
  const [given = null, family = null] = name.split(' ')
  const full = { display: name, given, middle: null, family, prefix: null, suffix: null }
  // The id is the place in the phone book counted from 1, so 'Anil garage' gets '2'. It is found
  // by name, so names must stay unique: a second entry of the same name would get the id of the
  // first.
  return {
    contactId: String(phoneBook.findIndex(entry => entry.name === name) + 1),
    ...(wanted.name && { name: full }),
    ...(wanted.phones && phones.length > 0 && { phones }),
  }
}
