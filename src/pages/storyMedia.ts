import type { MediaTypeEnum } from '../core/enums'
import { showPicture } from '../platform/imageCache/pictures'
import type { PageComponent } from './bannerPage'

/** Where a story's picture or video lies. */
export type StoryMedia = { url: string; kind: MediaTypeEnum }

export const mediaOf = ({ onClickAction }: PageComponent): StoryMedia => ({
  url: onClickAction?.route ?? '',
  kind: onClickAction?.type ?? 'image',
})

export type LoadedStoryMedia = {
  /** The picture, or the video's first frame; none of a video that can't be read. */
  picture?: string
  /** What the picture shows most of. */
  colour: string
}

const PLAIN_COLOUR = '#cbf9f9'
/** A video that brings no frame for so long is shown without one. */
const FRAME_MS = 5000

/** `loaded` fails only for a picture that can't be shown. What it gives lasts until `release`. */
export function loadStoryMedia({ url, kind }: StoryMedia) {
  const { source, release } = kind === 'video' ? showFirstFrame(url) : showPicture(url)
  const loaded = source.then(
    async (picture): Promise<LoadedStoryMedia> => ({
      picture,
      colour: await dominantColour(picture),
    }),
  )
  return {
    loaded: kind === 'video' ? loaded.catch(() => ({ colour: PLAIN_COLOUR })) : loaded,
    release,
  }
}

function showFirstFrame(url: string) {
  const source = firstFrameOf(url)
  return { source, release: () => void source.then(URL.revokeObjectURL, () => {}) }
}

async function firstFrameOf(url: string): Promise<string> {
  const video = document.createElement('video')
  Object.assign(video, { crossOrigin: 'anonymous', muted: true, preload: 'auto', src: url })
  try {
    await new Promise((resolve, reject) => {
      video.onloadeddata = resolve
      video.onerror = reject
      setTimeout(reject, FRAME_MS)
    })
    const frame = new OffscreenCanvas(video.videoWidth, video.videoHeight)
    frame.getContext('2d')!.drawImage(video, 0, 0)
    return URL.createObjectURL(await frame.convertToBlob({ type: 'image/jpeg', quality: 0.7 }))
  } finally {
    video.removeAttribute('src')
    video.load() // or the rest would go on loading
  }
}

const SIDE = 32

/** Counts the pixels of a small copy by their rough colour. */
async function dominantColour(source: string): Promise<string> {
  try {
    const image = new Image()
    image.src = source
    await image.decode()
    const copy = new OffscreenCanvas(SIDE, SIDE).getContext('2d')!
    copy.drawImage(image, 0, 0, SIDE, SIDE)
    const { data } = copy.getImageData(0, 0, SIDE, SIDE) // fails for a picture that may only be shown
    const counts = new Map<string, number>()
    for (let i = 0; i < data.length; i += 4) {
      if (data[i + 3]! < 128) continue
      const colour = `rgb(${[data[i]!, data[i + 1]!, data[i + 2]!].map(roughly)})`
      counts.set(colour, (counts.get(colour) ?? 0) + 1)
    }
    const [most] = [...counts].sort(([, a], [, b]) => b - a)
    return most?.[0] ?? PLAIN_COLOUR
  } catch {
    return PLAIN_COLOUR
  }
}

const roughly = (value: number) => (value & 0xf0) + 8
