/** Pixels of the photo itself. */
export type CropArea = { x: number; y: number; width: number; height: number }

export const PHOTO_RATIO = 3 / 2
const WIDEST = 1280
const QUALITY = 0.8

/** Cuts an area out of a photo, which itself stays as it is. */
export async function cropPhoto(address: string, area: CropArea): Promise<Blob> {
  const photo = new Image()
  photo.src = address
  await photo.decode()
  const width = Math.min(WIDEST, area.width)
  const canvas = new OffscreenCanvas(width, Math.round(width / PHOTO_RATIO))
  const { x, y, width: w, height: h } = area
  canvas.getContext('2d')!.drawImage(photo, x, y, w, h, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: 'image/jpeg', quality: QUALITY })
}
