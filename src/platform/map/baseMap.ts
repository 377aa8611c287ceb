import type { Map as GlMap, StyleSpecification } from 'maplibre-gl'
import { type BaseStyle, loadStyle } from './baseStyle'
import { trafficAvailable } from './mapSettings'
import { hasStyle, trafficLayer } from './overlayStyle'

const RETRY_MS = 10_000

/**
 * What lies below markers and lines: streets or satellite imagery. It loads on its own, so a slow
 * or missing network never holds them back, and is exchanged without touching them.
 */
export class BaseMap {
  #style?: StyleSpecification
  #sources: string[] = []
  #traffic = false
  #incomplete = false
  #wanted?: BaseStyle
  #retry?: ReturnType<typeof setTimeout>

  constructor(private readonly map: GlMap) {
    map.on('style.load', () => {
      this.#draw()
      this.#drawTraffic()
    })
    map.on('error', event => this.#retryLater(event))
    map.on('remove', () => {
      this.#wanted = undefined
      clearTimeout(this.#retry)
    })
  }

  /** Tries until the style is there, another one is wanted, or the map ends. */
  async show(style: BaseStyle): Promise<void> {
    this.#wanted = style
    while (this.#wanted === style) {
      const loaded = await loadStyle(style).catch(() => undefined)
      if (this.#wanted !== style) return
      if (loaded) {
        this.#style = loaded
        return this.#draw()
      }
      await new Promise(later => setTimeout(later, RETRY_MS))
    }
  }

  showTraffic(shown: boolean): void {
    this.#traffic = shown && trafficAvailable
    this.#drawTraffic()
  }

  #draw() {
    if (!this.#style || !hasStyle(this.map)) return
    this.#incomplete = false
    const layers = this.map.getLayersOrder()
    for (const id of layers.slice(0, layers.indexOf(trafficLayer))) this.map.removeLayer(id)
    for (const id of this.#sources) this.map.removeSource(id)
    this.#sources = Object.keys(this.#style.sources)
    this.map.setGlyphs(this.#style.glyphs)
    this.map.setSprite(this.#style.sprite as string)
    for (const id of this.#sources) this.map.addSource(id, this.#style.sources[id]!)
    for (const layer of this.#style.layers) this.map.addLayer(layer, trafficLayer)
  }

  #drawTraffic() {
    if (!hasStyle(this.map)) return
    this.map.setLayoutProperty(trafficLayer, 'visibility', this.#traffic ? 'visible' : 'none')
  }

  /** The library leaves a tile or source that failed as it is, for as long as the map stays there. */
  #retryLater({ error, sourceId, tile }: Failure) {
    if (!sourceId) return console.error(error)
    if (!tile) this.#incomplete = true
    this.#retry ??= setTimeout(() => {
      this.#retry = undefined
      if (!hasStyle(this.map)) return
      if (this.#incomplete) this.#draw()
      for (const id of [...this.#sources, trafficLayer]) this.map.refreshTiles(id)
    }, RETRY_MS)
  }
}

type Failure = { error: { message: string }; sourceId?: string; tile?: unknown }
