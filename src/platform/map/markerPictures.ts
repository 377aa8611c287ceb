import type { Map as GlMap } from 'maplibre-gl'
import type { MarkerPicture } from './mapObjects'
import { hasStyle } from './overlayStyle'
import plainPin from './plainPin.svg'

const plain: MarkerPicture = { source: plainPin, width: 27 }

/** The pictures of a map's markers, drawn before the map asks for them. */
export class MarkerPictures {
  #names = new Map<string | Blob, Map<number, string>>()
  #pictures = new Map<string, MarkerPicture & { drawing: Promise<HTMLCanvasElement> }>()
  #named = 0

  constructor(private readonly map: GlMap) {
    map.setMissingStyleImageResolver(name => this.#add(name))
  }

  /** The name by which the map's style knows a picture. */
  name(picture = plain): string {
    const { source, width } = picture
    const widths = this.#names.get(source) ?? new Map<number, string>()
    const name = widths.get(width) ?? `marker-picture-${this.#named++}`
    if (!this.#pictures.has(name)) {
      this.#names.set(source, widths.set(width, name))
      this.#pictures.set(name, { ...picture, drawing: drawPicture(picture) })
    }
    return name
  }

  /** Forgets the pictures that no marker shows any more. */
  keepOnly(names: ReadonlySet<string>): void {
    for (const [name, { source, width }] of this.#pictures) {
      if (names.has(name)) continue
      this.#pictures.delete(name)
      this.#names.get(source)?.delete(width)
      if (this.#names.get(source)?.size === 0) this.#names.delete(source)
      if (hasStyle(this.map) && this.map.hasImage(name)) this.map.removeImage(name)
    }
  }

  async #add(name: string) {
    const picture = this.#pictures.get(name)
    if (!picture) return
    const canvas = await picture.drawing
    if (!this.#pictures.has(name) || this.map.hasImage(name)) return
    const { width, height } = canvas
    const pixels = canvas.getContext('2d')!.getImageData(0, 0, width, height)
    this.map.addImage(name, pixels, { pixelRatio: width / picture.width })
  }
}

/** A picture that can't be loaded becomes a plain pin: the owner must still see where the truck is. */
export async function drawPicture(picture = plain): Promise<HTMLCanvasElement> {
  const image = await load(picture).catch(() => load(plain))
  const width = Math.round(picture.width * devicePixelRatio)
  const height = Math.round((width * image.naturalHeight) / image.naturalWidth)
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  canvas.style.width = `${picture.width}px`
  const context = canvas.getContext('2d', { willReadFrequently: true })! // a GPU is slow to give pixels back
  context.drawImage(image, 0, 0, width, height)
  return canvas
}

async function load({ source }: MarkerPicture): Promise<HTMLImageElement> {
  const image = new Image()
  image.crossOrigin = 'anonymous'
  image.src = typeof source === 'string' ? source : URL.createObjectURL(source)
  try {
    await image.decode()
  } finally {
    if (typeof source !== 'string') URL.revokeObjectURL(image.src)
  }
  return image
}
