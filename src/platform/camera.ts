import type { CameraPlugin, MediaResult, PermissionStatus } from '@capacitor/camera'
import { type PermissionState, registerPlugin } from '@capacitor/core'

const Camera = registerPlugin<CameraPlugin>('Camera', {
  async web() {
    const { CameraWeb } = await import('@capacitor/camera/dist/esm/web')
    return new CameraWeb()
  },
})

/** A photo or video that the owner took or chose. The phone keeps it for a while. */
export type PickedFile = {
  /** The page reads it there. */
  address: string
  name: string
  bytes: number | undefined
}

/** Nothing picked: the owner changed his mind. 'refused for good': only the phone's settings can allow it. */
export type PickAnswer = PickedFile[] | 'refused for good' | 'failed'

// The plugin's own names for these exist only where its whole code is loaded.
const PHOTO = 0
const VIDEO = 1

/** Takes a photo with the rear camera. */
export const takePhoto = (quality: number) =>
  pick(async () => [await Camera.takePhoto({ quality, webUseInput: true })])

export const choosePhotos = (limit: number, quality: number) =>
  pick(() => choose({ mediaType: PHOTO, allowMultipleSelection: limit > 1, limit, quality }))

/** Metadata only here: for those of photos the phone decodes each, and an unreadable one fails them all. */
export const chooseVideo = () => pick(() => choose({ mediaType: VIDEO, includeMetadata: true }))

const choose = async (options: Parameters<CameraPlugin['chooseFromGallery']>[0]) =>
  (await Camera.chooseFromGallery(options)).results

async function pick(open: () => Promise<MediaResult[]>): Promise<PickAnswer> {
  try {
    return (await open()).map(({ uri, webPath, metadata }) => ({
      address: webPath!,
      name: (uri ?? webPath!).split('/').at(-1)!,
      bytes: metadata?.size,
    }))
  } catch (error) {
    const { code } = error as { code?: string }
    if (code === 'OS-PLUG-CAMR-0003') return howRefused('camera')
    if (code === 'OS-PLUG-CAMR-0005') return howRefused('readExternalStorage')
    return !code || canceled.includes(code) ? [] : 'failed'
  }
}

const canceled = ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0013', 'OS-PLUG-CAMR-0020']

/** The gallery's own permission, `photos`, always counts as granted. */
async function howRefused(name: 'camera' | 'readExternalStorage'): Promise<PickAnswer> {
  const states: PermissionStatus & { readExternalStorage?: PermissionState } =
    await Camera.checkPermissions()
  return states[name] === 'denied' ? 'refused for good' : []
}
