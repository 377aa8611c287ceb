import { openPictureDisk } from './pictureDisk'
import type { PictureNote } from './pictureKeeper'

/** The script of the index weighs 490 KB: it comes once no picture was loaded for this long. */
const QUIET_MS = 3000
/** A disk that is silent for this long is given up. */
const DISK_MS = 5000
/** Unless the server says how long. */
const FRESH_SECONDS = 7 * 24 * 60 * 60

/** Hears which share of a picture has come from the network. */
type ProgressListener = (share: number) => void
type SharedPicture = { source: Promise<string>; viewers: number; waiting: Set<ProgressListener> }

const shared = new Map<string, SharedPicture>()

/**
 * Loads a picture, from disk if it is there, once for all who show it at the same time.
 * `source` is for an `<img>`, until `release` is called.
 */
export function showPicture(
  address: string,
  onProgress?: ProgressListener,
): { source: Promise<string>; release: () => void } {
  const picture = shared.get(address) ?? startPicture(address)
  picture.viewers++
  if (onProgress) picture.waiting.add(onProgress)
  const forget = () => {
    if (shared.get(address) === picture) shared.delete(address)
  }
  picture.source.catch(forget) // who asks next tries anew
  return {
    source: picture.source,
    release() {
      if (onProgress) picture.waiting.delete(onProgress)
      if (--picture.viewers > 0) return
      forget()
      picture.source.then(URL.revokeObjectURL, () => {})
    },
  }
}

function startPicture(address: string): SharedPicture {
  const waiting = new Set<ProgressListener>()
  const picture = { source: load(address, waiting), viewers: 0, waiting }
  shared.set(address, picture)
  return picture
}

async function load(address: string, waiting: Set<ProgressListener>): Promise<string> {
  if (!address) throw new Error('A picture without address')
  const url = new URL(address, document.baseURI)
  if (!url.protocol.startsWith('http')) return address
  return (await loadFromDisk(url).catch(() => undefined)) ?? loadFromNetwork(url, waiting)
}

async function loadFromDisk(url: URL): Promise<string | undefined> {
  const kept = await Promise.race([
    openPictureDisk().then(disk => disk.match(url)),
    new Promise<undefined>(resolve => setTimeout(resolve, DISK_MS)),
  ])
  if (!kept) return undefined
  const source = await sourceOf(await kept.blob())
  tellKeeper({ kind: 'shown from disk', address: url.href })
  return source
}

/** Whether a host lets us read its pictures, and so keep them, or only show them. Its first answer counts. */
const readable = new Map<string, boolean>()

async function loadFromNetwork(
  url: URL,
  waiting: Set<ProgressListener>,
  cache?: RequestCache,
): Promise<string> {
  if (readable.get(url.origin) === false) return loadUnread(url)
  const answer = await fetch(url, { cache, priority: 'low' }).catch(() => undefined)
  if (!answer) return loadUnread(url)
  readable.set(url.origin, true)
  if (!answer.ok) throw new Error(`A picture's server answered ${answer.status}`)
  const picture = await (waiting.size ? countedBody(answer, waiting) : answer.blob())
  const source = await sourceOf(picture)
  const freshFor = secondsFresh(answer.headers.get('cache-control') ?? '')
  if (freshFor !== 'never keep') {
    tellKeeper({ kind: 'loaded', address: url.href, picture, freshFor })
  }
  return source
}

function countedBody(answer: Response, waiting: Set<ProgressListener>): Promise<Blob> {
  const size = Number(answer.headers.get('content-length'))
  let received = 0
  const counter = new TransformStream<Uint8Array, Uint8Array>({
    transform(chunk, onwards) {
      received += chunk.length
      onwards.enqueue(chunk)
      if (received > size) return // `size` is that of packed data, or missing
      for (const listener of waiting) listener(received / size)
    },
  })
  return new Response(answer.body!.pipeThrough(counter), { headers: answer.headers }).blob()
}

async function loadUnread({ href, origin }: URL): Promise<string> {
  await draw(href)
  if (!readable.has(origin)) readable.set(origin, false)
  return href
}

function secondsFresh(cacheControl: string): number | 'never keep' {
  if (/no-store/i.test(cacheControl)) return 'never keep'
  if (/no-cache/i.test(cacheControl)) return 0
  return Number(/max-age=(\d+)/i.exec(cacheControl)?.[1] ?? FRESH_SECONDS)
}

async function sourceOf(picture: Blob): Promise<string> {
  const source = URL.createObjectURL(picture)
  try {
    await draw(source)
    return source
  } catch (error) {
    URL.revokeObjectURL(source)
    throw error
  }
}

/** Fails when the browser can't make a picture of it, as of a Wi-Fi's log-in page. */
function draw(source: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve()
    image.onerror = () => reject(new Error('Not a picture'))
    image.src = source
  })
}

const untold: PictureNote[] = []
let keeper: Worker | undefined
let quiet = 0

function tellKeeper(note: PictureNote) {
  if (keeper) return keeper.postMessage(note)
  untold.push(note)
  clearTimeout(quiet)
  quiet = window.setTimeout(startKeeper, QUIET_MS)
}

function startKeeper() {
  const notes = untold.splice(0)
  keeper = new Worker(new URL('./pictureKeeper.ts', import.meta.url), { type: 'module' })
  keeper.onmessage = ({ data: staleAddress }: MessageEvent<string>) => {
    const renewed = loadFromNetwork(new URL(staleAddress), new Set(), 'no-cache')
    renewed.then(URL.revokeObjectURL, () => {}) // seen when it is next shown
  }
  keeper.onerror = () => {
    keeper = undefined // its script didn't arrive
  }
  for (const note of notes) keeper.postMessage(note)
}
