import type { Map as GlMap } from 'maplibre-gl'
import type { MarkerPicture } from './mapObjects'
import { plainPicture } from './plainPicture'

type Drawing = { width: number; canvas: Promise<HTMLCanvasElement> }

/** The few pictures that a map's markers share, drawn before the map asks for them. */
export class MarkerPictures {
  #names = new Map<string, string>()
  #drawings = new Map<string, Drawing>()

  constructor(private readonly map: GlMap) {
    map.setMissingStyleImageResolver(name => this.#add(name))
  }

  /** The name by which the map's style knows a picture. */
  name(picture = plainPicture): string {
    const { width, source } = picture
    const key = `${width} ${source}`
    const known = this.#names.get(key)
    if (known) return known
    const name = `marker-picture-${this.#names.size}`
    this.#names.set(key, name)
    this.#drawings.set(name, { width, canvas: draw(picture) })
    return name
  }

  async #add(name: string) {
    const drawing = this.#drawings.get(name)
    if (!drawing) return
    const canvas = await drawing.canvas
    if (this.map.hasImage(name)) return
    const { width, height } = canvas
    const pixels = canvas.getContext('2d')!.getImageData(0, 0, width, height)
    this.map.addImage(name, pixels, { pixelRatio: width / drawing.width })
  }
}

/** A picture that can't be loaded becomes a plain pin: the owner must still see where something is. */
async function draw(picture: MarkerPicture): Promise<HTMLCanvasElement> {
  const image = await load(picture).catch(() => load(plainPicture))
  const width = Math.round(picture.width * devicePixelRatio)
  const height = Math.round((width * image.naturalHeight) / image.naturalWidth)
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d', { willReadFrequently: true })! // a GPU is slow to give pixels back
  context.drawImage(image, 0, 0, width, height)
  return canvas
}

async function load({ source }: MarkerPicture): Promise<HTMLImageElement> {
  const image = new Image()
  image.crossOrigin = 'anonymous'
  image.src = source
  await image.decode()
  return image
}
