import { ApiHeadersRequest, NativeAppChannel, readMap, readText } from './hostRequest'

/** The numbers of the owners since the page opened, by their tokens. */
const numbers = new Map<string, string>()

/**
 * Asks the host who is signed in with this token. It may say so only at a later start, or never: what
 * was begun under a token belongs to whomever it turns out to be.
 */
export async function learnOwner(token = ''): Promise<void> {
  if (!token || isNamed(token)) return
  const info = await NativeAppChannel.invoke('operatorInfo').then(readMap, () => undefined)
  nameOwner(token, readText(info?.number))
}

/** The token of whoever is signed in by now. */
export async function askToken(): Promise<string | undefined> {
  const { token } = await ApiHeadersRequest.send()
  await learnOwner(token)
  return token
}

/** Some hosts write "null" where they know no number. */
export function nameOwner(token = '', number = ''): void {
  if (token && number && number !== 'null') numbers.set(token, number)
}

/** Who has this token: his number, or the token of one whom the host hasn't named. */
export const ownerOf = (token = ''): string => numbers.get(token) ?? token

export const isNamed = (token = ''): boolean => numbers.has(token)

/** Whether a new token may be another owner's than an earlier one. No, where the host never named that. */
export async function isOtherOwner(token = '', earlier = ''): Promise<boolean> {
  if (!token || !isNamed(earlier)) return false
  await learnOwner(token)
  return ownerOf(token) !== ownerOf(earlier)
}

/**
 * What an owner's things are stored under on this phone: his number, where the host has named him, and a
 * trace of his token, which opens nothing.
 */
export async function storedNames(token = ''): Promise<string[]> {
  const trace = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(token))
  const number = numbers.get(token)
  return [...(number ? [number] : []), btoa(String.fromCharCode(...new Uint8Array(trace)))]
}
