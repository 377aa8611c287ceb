import { Directory, Filesystem } from '@capacitor/filesystem'
import { Share } from '@capacitor/share'
import { hasPlugin } from './plugins'

/** 'needs tap': the owner's last tap is too long ago for this browser; share again from a new one. */
export type ShareOutcome = 'shared' | 'dismissed' | 'needs tap' | 'unavailable'

/** Opens the phone's share sheet with a text. */
export function shareText(text: string): Promise<ShareOutcome> {
  return hasPlugin('Share') ? shareByPhone({ text }) : shareByBrowser({ text })
}

/** Opens the phone's share sheet with a PNG and a text. Where pictures can't be shared, the text goes alone. */
export async function sharePicture(png: Blob, text: string): Promise<ShareOutcome> {
  const name = `${new Date().toLocaleString('sv').replaceAll(':', '.')}.png`
  if (hasPlugin('Share')) {
    const saved = await saveTemporarily(png, name).catch(() => undefined)
    return shareByPhone(saved ? { text, files: [saved] } : { text })
  }
  const files = [new File([png], name, { type: 'image/png' })]
  return shareByBrowser(navigator.canShare?.({ text, files }) ? { text, files } : { text })
}

async function shareByPhone(content: { text: string; files?: string[] }): Promise<ShareOutcome> {
  try {
    await Share.share(content)
    return 'shared'
  } catch (error) {
    return (error as Error).message === 'Share canceled' ? 'dismissed' : 'unavailable'
  }
}

async function saveTemporarily(file: Blob, name: string): Promise<string | undefined> {
  if (!hasPlugin('Filesystem')) return undefined // its browser version saves no real file
  const { uri } = await Filesystem.writeFile({
    path: name,
    directory: Directory.Cache,
    data: await base64(file),
  })
  return uri
}

function base64(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve((reader.result as string).split(',')[1] ?? '')
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

async function shareByBrowser(content: ShareData): Promise<ShareOutcome> {
  if (!navigator.share) return 'unavailable'
  const justTapped = navigator.userActivation.isActive
  try {
    await navigator.share(content)
    return 'shared'
  } catch (error) {
    const { name } = error as DOMException
    if (name === 'AbortError') return 'dismissed'
    return name === 'NotAllowedError' && !justTapped ? 'needs tap' : 'unavailable'
  }
}
