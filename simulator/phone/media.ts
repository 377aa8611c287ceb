/*
 * Makes the photos and videos that the owner can pick, among them damaged, tiny, long and very
 * large ones. Each is a choice for the picker with a `record` function, which fetches or draws the
 * content only when called. Photos and thumbnails go through the same drawing step, which turns a
 * picture into a JPEG of the wanted size.
 */
import type { Choice } from '.'

/** What the owner can take with the camera or finds in his gallery. */
export type Recording = Choice & { record: (quality: number) => Promise<Recorded> }

type Recorded = { file: Blob; thumbnail: string; resolution?: string; duration?: number }

const content = (path: string) => `/static-content/new_structure/operator/buysell/truck/${path}`

const photo = (name: string, path: string, width = 1920, height = 1280): Recording => ({
  name,
  picture: content(path),
  record: async quality => ({
    file: await draw(content(path), width, height, quality),
    thumbnail: await thumbnailOf(content(path)),
    resolution: `${width}x${height}`,
  }),
})

export const photos = [
  photo('Front', '5001/front.svg'),
  photo('Side', '5001/side.svg'),
  photo('Back', '5001/back.svg'),
  photo('Upright', '5001/cabin.svg', 1280, 1920),
  photo('Panorama', '5002/side.svg', 3200, 900),
  photo('Small', '5003/front.svg', 320, 240),
  photo('Meter', '5001/meter.svg'),
]

export const damagedPicture: Recording = {
  name: 'Damaged',
  // The bytes are plain text under an image type, so the type alone looks right and decoding
  // fails. The quality has no effect here.
  record: async () => ({ file: new Blob(['no picture'], { type: 'image/jpeg' }), thumbnail: '' }),
}

const video = (name: string, path: string, duration: number, padding = 0): Recording => ({
  name,
  note: `${duration} s`,
  picture: content('5001/side.svg'),
  async record() {
    const film = await (await fetch(content(path))).blob()
    // The padding goes behind the film as a box of its own, so the film's bytes stay as they were.
    // Without padding no box is added.
    return {
      file: new Blob([film, ...(padding ? [freeSpace(padding)] : [])], { type: 'video/mp4' }),
      thumbnail: await thumbnailOf(content('5001/side.svg')),
      resolution: '640x360',
      duration,
    }
  },
})

export const recordings = [
  video('Walk around', 'video.mp4', 14),
  video('Very short', 'short_video.mp4', 4),
  video('Very long', 'long_video.mp4', 330),
  video('Very large', 'video.mp4', 14, 60_000_000),
]

export const damagedVideo: Recording = {
  name: 'Damaged video',
  record: async () => ({ file: new Blob(['no video'], { type: 'video/mp4' }), thumbnail: '' }),
}

/** A part of a film that players skip. */
function freeSpace(bytes: number) {
  // A box starts with its own length in four bytes, big-endian as `DataView` writes by default,
  // then four letters for its kind. The length counts these eight bytes too, so `bytes` must be at
  // least 8; the rest stays zero.
  const box = new Uint8Array(bytes)
  new DataView(box.buffer).setUint32(0, bytes)
  box.set(new TextEncoder().encode('free'), 4)
  return box
}

const thumbnailOf = async (picture: string) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    // A data URL reads 'data:image/jpeg;base64,' and then the content. Base64 has no commas, so
    // cutting up to the last one leaves just the content.
    reader.onload = () => resolve((reader.result as string).replace(/^.*,/, ''))
    reader.onerror = reject
    draw(picture, 192, 128, 0.8).then(file => reader.readAsDataURL(file), reject)
  })

/** Draws a picture so that it covers a photo of this size. */
async function draw(address: string, width: number, height: number, quality: number) {
  const picture = new Image()
  picture.src = address
  // Width and height are known only after decoding, and the scale below needs them.
  await picture.decode()
  const canvas = new OffscreenCanvas(width, height)
  // The larger ratio leaves no empty edge. A 300x300 picture on 1920x1280 gets max(6.4, 4.27) =
  // 6.4, so it is drawn at 1920x1920 from y = -320, and 320 pixels are cut off at the top and at
  // the bottom.
  const scale = Math.max(width / picture.width, height / picture.height)
  const [w, h] = [picture.width * scale, picture.height * scale]
  canvas.getContext('2d')!.drawImage(picture, (width - w) / 2, (height - h) / 2, w, h)
  return canvas.convertToBlob({ type: 'image/jpeg', quality })
}
