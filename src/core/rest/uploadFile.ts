import { RestError } from './apiResult'

/** Nothing goes out any more: the connection is dead, though nobody says so. */
const SILENCE_MS = 120_000

/**
 * Puts a file at an address that carries its own right, and tells the share that has gone out.
 * The file goes bare: the address was signed without session and content type, and no log shows it.
 */
export function uploadFile(
  address: string,
  file: Blob,
  onProgress: (share: number) => void,
  signal?: AbortSignal,
): Promise<void> {
  const request = new XMLHttpRequest() // fetch tells no progress
  const giveUp = () => request.abort()
  let silence: ReturnType<typeof setTimeout>
  signal?.addEventListener('abort', giveUp)
  const sent = new Promise<void>((resolve, reject) => {
    const fail = (kind: RestError['kind'], message: string) => reject(new RestError(kind, message))
    const waitOn = () => {
      clearTimeout(silence)
      silence = setTimeout(() => {
        fail('connection', 'The storage is silent')
        giveUp()
      }, SILENCE_MS)
    }
    request.upload.onprogress = ({ loaded, total }) => {
      waitOn()
      onProgress(total ? loaded / total : 1)
    }
    request.onload = () => {
      if (request.status >= 200 && request.status < 300) resolve()
      else fail('status', `The storage answered ${request.status}`)
    }
    request.onerror = () => fail('connection', 'No connection to the storage')
    request.onabort = () => reject(signal?.reason)
    signal?.throwIfAborted()
    request.open('PUT', address)
    request.send(new Blob([file])) // a file would name its type
    waitOn()
  })
  return sent.finally(() => {
    clearTimeout(silence)
    signal?.removeEventListener('abort', giveUp)
  })
}
