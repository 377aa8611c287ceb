/*
 * Simulates the camera plugin with prepared pictures and recordings. Each way to get media first
 * settles the permission, then lets the owner pick from a list, and turns what was picked into the
 * plugin's result through `result`. A refusal and an empty pick throw errors with different codes,
 * so the app can tell them apart.
 */
import type {
  ChooseFromGalleryOptions,
  MediaResult,
  PermissionStatus,
  TakePhotoOptions,
} from '@capacitor/camera'
import type { PermissionState } from '@capacitor/core'
import type { Phone } from '.'
import { damagedPicture, damagedVideo, photos, type Recording, recordings } from './media'
import { type Plugin, PluginError } from './plugin'

/** As the plugin numbers them. */
const PHOTO = 0
const VIDEO = 1

export const camera: Plugin = {
  checkPermissions: permissions,
  requestPermissions(phone) {
    phone.ask('camera')
    return permissions(phone)
  },

  async takePhoto(phone, { quality, includeMetadata }: TakePhotoOptions) {
    const [photo] = await aimCamera(phone, photos)
    if (!photo) throw new PluginError('The photo was not taken.', 'OS-PLUG-CAMR-0006')
    return result(PHOTO, photo, quality, includeMetadata)
  },

  async recordVideo(phone, { includeMetadata }) {
    const [video] = await aimCamera(phone, recordings)
    if (!video) throw new PluginError('The video was not recorded.', 'OS-PLUG-CAMR-0017')
    return result(VIDEO, video, undefined, includeMetadata)
  },

  async chooseFromGallery(phone, options: ChooseFromGalleryOptions) {
    const { mediaType = PHOTO, allowMultipleSelection, limit, quality, includeMetadata } = options
    // Each list is emptied only by the opposite type, so a `mediaType` other than these two offers
    // both.
    const pictures = mediaType === VIDEO ? [] : [...photos, damagedPicture]
    const videos = mediaType === PHOTO ? [] : [...recordings, damagedVideo]
    // A limit of 0 or none at all means no limit, but without multiple selection it is one.
    const most = allowMultipleSelection ? limit || Number.POSITIVE_INFINITY : 1
    // The owner is asked only if access is not granted yet.
    if (phone.state.gallery !== 'granted' && !phone.ask('gallery'))
      throw new PluginError('The app may not read the gallery.', 'OS-PLUG-CAMR-0005')
    const picked = await phone.letOwnerPick('Gallery', [...pictures, ...videos], most)
    if (picked.length === 0) throw new PluginError('Nothing was chosen.', 'OS-PLUG-CAMR-0020')
    // One damaged picture fails the whole choice, and only when metadata is wanted.
    if (includeMetadata && picked.includes(damagedPicture))
      throw new PluginError('The picture can not be decoded.', 'OS-PLUG-CAMR-0012')
    const results = picked.map(item =>
      result(videos.includes(item) ? VIDEO : PHOTO, item, quality, includeMetadata),
    )
    // Keeps the order of picking; if one recording fails, the call fails.
    return { results: await Promise.all(results) }
  },
}

/** The gallery has two: `photos` is always granted. */
function permissions(phone: Phone): PermissionStatus & { readExternalStorage: PermissionState } {
  const readExternalStorage = phone.permission('gallery')
  return { camera: phone.permission('camera'), photos: 'granted', readExternalStorage }
}

/**
 * Permission comes before the picking, so a refusal never shows the scenes.
 */
function aimCamera(phone: Phone, scenes: Recording[]) {
  if (!phone.ask('camera'))
    throw new PluginError('The app may not use the camera.', 'OS-PLUG-CAMR-0003')
  return phone.letOwnerPick('Camera', scenes)
}

/**
 * Quality is given in percent and passed on as a fraction: 90 becomes 0.9, also for videos, which
 * pass `undefined`. A scene named `Front Side` gets a path ending in `front_side.jpg`.
 */
async function result(
  type: number,
  { name, record }: Recording,
  quality = 90,
  includeMetadata = false,
): Promise<MediaResult> {
  const { file, thumbnail, ...about } = await record(quality / 100)
  const format = type === PHOTO ? 'jpg' : 'mp4'
  return {
    type,
    uri: `/data/user/0/simulated.host/cache/${name.toLowerCase().replaceAll(' ', '_')}.${format}`,
    webPath: URL.createObjectURL(file),
    thumbnail,
    saved: false,
    ...(includeMetadata && {
      metadata: { size: file.size, format, creationDate: new Date().toISOString(), ...about },
    }),
  }
}
