import { askToken, ownerOf } from '../core/owners'
import type { Owner } from '../core/rest/restClient'
import { inFront } from '../platform/foreground'
import { showToast } from './toast'

const READING_MS = 5000

/**
 * Tells an owner who has left a page what became of his order there, as soon as he is in a module again.
 * Whoever else is signed in by then hears nothing.
 */
export async function tellOwner(owner: Owner, message: string): Promise<void> {
  await inFront()
  if (ownerOf(await askToken()) !== ownerOf(owner.token)) return
  // Beside others: several orders may have failed.
  showToast(<p className="text-center">{message}</p>, READING_MS, { edge: 'bottom', wide: true })
}
