import startSqlite, { type Database, type SAHPoolUtil } from '@sqlite.org/sqlite-wasm'
import { openPictureDisk } from './pictureDisk'
import { PictureIndex } from './pictureIndex'

/** What the page tells this worker. `freshFor` are seconds. */
export type PictureNote =
  | { kind: 'loaded'; address: string; picture: Blob; freshFor: number }
  | { kind: 'shown from disk'; address: string }

const LIMIT_BYTES = 50 * 2 ** 20
const WAITS_SECONDS = [0, 1, 3, 10, 30]

const pool = {
  name: 'picture-index',
  preserveOnInitFailure: true,
  forceReinitIfPreviouslyFailed: true,
}

const index = openIndex()
index.catch(() => close()) // the page goes on without

let done: Promise<unknown> = index
addEventListener('message', ({ data: note }: MessageEvent<PictureNote>) => {
  const take = async () => takeNote(note, await index)
  done = done.then(take).catch(() => {}) // that picture is loaded again at the next visit
})

async function takeNote(note: PictureNote, index: PictureIndex) {
  if (note.kind === 'loaded') return keep(note, index)
  if (index.use(note.address) === 'stale') postMessage(note.address)
}

async function keep(
  { address, picture, freshFor }: PictureNote & { kind: 'loaded' },
  index: PictureIndex,
) {
  if (picture.size > LIMIT_BYTES / 4) return // too many others would leave for it
  const disk = await openPictureDisk()
  try {
    await discard(index.add(address, picture.size, Date.now() + freshFor * 1000))
    await disk.put(address, new Response(picture))
  } catch {
    // The phone has less room than we take.
    index.remove(address)
    await discard(index.shrinkTo(index.size / 2))
  }
}

async function discard(addresses: string[]) {
  const disk = await openPictureDisk()
  for (const address of addresses) await disk.delete(address)
}

async function openIndex(): Promise<PictureIndex> {
  const pool = await openPool()
  let index = openSound(pool)
  if (!index) {
    await pool.wipeFiles()
    index = openSound(pool)
  }
  if (!index) throw new Error('The index of the pictures cannot be written')
  await takeInUnknown(index)
  return index
}

/** One page at a time can hold the pool; after a reload the page before may hold it for a moment. */
async function openPool(): Promise<SAHPoolUtil> {
  const sqlite = await startSqlite()
  for (const wait of WAITS_SECONDS) {
    await new Promise(resolve => setTimeout(resolve, wait * 1000))
    try {
      return await sqlite.installOpfsSAHPoolVfs(pool)
    } catch {}
  }
  throw new Error('Another page has the index of the pictures')
}

function openSound(pool: SAHPoolUtil): PictureIndex | undefined {
  let db: Database | undefined
  try {
    db = new pool.OpfsSAHPoolDb('/pictures')
    // On a full disk, journals and other helper files would need room to make room.
    db.exec('PRAGMA journal_mode = MEMORY; PRAGMA temp_store = MEMORY')
    if (db.selectValue('PRAGMA quick_check') === 'ok') return new PictureIndex(db, LIMIT_BYTES)
  } catch {}
  db?.close()
}

/** Pictures that the index has lost stay, and are loaded anew when they are next shown. */
async function takeInUnknown(index: PictureIndex) {
  const disk = await openPictureDisk()
  for (const { url } of await disk.keys()) {
    if (index.has(url)) continue
    const picture = await (await disk.match(url))?.blob()
    if (picture) await discard(index.add(url, picture.size, 0))
  }
}
