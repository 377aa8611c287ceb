import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { fuelPictures } from '../fuel/pictures'
import { marketplacePictures } from '../marketplace/pictures'
import { storyPictures } from '../stories/pictures'
import { animationOf } from './animation'
import { drawing } from './drawings'

/** Stand-ins for the pictures, animations and videos that the maker's content host serves. */
export const staticContent = new Hono()
staticContent.route('/', marketplacePictures)
staticContent.route('/', storyPictures)
staticContent.route('/', fuelPictures)

staticContent.get('/*', async c => {
  const [, name = '', kind] = c.req.path.match(/([^/]*)\.(\w+)$/) ?? []
  if (kind === 'mp4') return c.body(await video(name), 200, { 'Content-Type': 'video/mp4' })
  const picture = await drawing(name)
  if (kind === 'json') return c.json(animationOf(name, picture))
  return c.body(picture, 200, { 'Content-Type': 'image/svg+xml' })
})

/** "short_video", "long_video" and "upright_video" are films of their own; all others are one. */
function video(name: string) {
  const file = /^(short|long|upright)_video$/.test(name) ? name : 'video'
  return readFile(new URL(`videos/${file}.mp4`, import.meta.url))
}
