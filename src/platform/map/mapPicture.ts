import type { Map as GlMap } from 'maplibre-gl'

/** A still picture of the map itself, as large as its canvas. */
export function copyOf(drawn: GlMap): HTMLCanvasElement {
  drawn.redraw() // the picture is gone from the canvas once the frame has been shown
  const canvas = drawn.getCanvas()
  const { width, height } = canvas
  const copy = Object.assign(document.createElement('canvas'), { width, height })
  copy.getContext('2d')!.drawImage(canvas, 0, 0)
  return copy
}

/** The same with the markers that lie over it, as a PNG. */
export function pictureWithMarkers(drawn: GlMap): Promise<Blob> {
  const picture = copyOf(drawn)
  const canvas = picture.getContext('2d')!
  const frame = drawn.getContainer().parentElement!
  const scale = picture.width / frame.clientWidth
  for (const image of frame.querySelectorAll<HTMLImageElement>('img[data-marker]')) {
    const place = new DOMMatrix(getComputedStyle(image).transform)
    canvas.setTransform(new DOMMatrix().scale(scale).multiply(place))
    canvas.drawImage(image, 0, 0, image.offsetWidth, image.offsetHeight)
  }
  return new Promise((resolve, reject) => {
    const failed = new Error('The map gave no picture')
    picture.toBlob(png => (png ? resolve(png) : reject(failed)), 'image/png')
  })
}
