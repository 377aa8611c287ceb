import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { marketplacePictures } from '../marketplace/pictures'
import { chance } from './chance'

/** Stand-ins for the pictures, animations and videos that the maker's content host serves. */
export const staticContent = new Hono()
staticContent.route('/', marketplacePictures)

staticContent.get('/*', async c => {
  if (c.req.path.endsWith('.mp4')) {
    const video = await readFile(new URL('video.mp4', import.meta.url))
    return c.body(video, 200, { 'Content-Type': 'video/mp4' })
  }
  if (c.req.path.endsWith('.json')) return c.json(pulsingDot)
  const hue = Math.round(chance(c.req.path) * 360)
  return c.body(picture(hue), 200, { 'Content-Type': 'image/svg+xml' })
})

const picture = (hue: number) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">
  <rect width="48" height="48" rx="10" fill="hsl(${hue} 70% 92%)"/>
  <path d="M8 16h19v15H8zM29 21h6l5 5v5H29z" fill="hsl(${hue} 55% 45%)"/>
  <circle cx="15" cy="33" r="4" fill="#444"/><circle cx="34" cy="33" r="4" fill="#444"/>
</svg>`

const still = (k: unknown) => ({ a: 0, k })
const swell = [
  { t: 0, s: [60, 60], i: { x: [0.5], y: [1] }, o: { x: [0.5], y: [0] } },
  { t: 30, s: [110, 110], i: { x: [0.5], y: [1] }, o: { x: [0.5], y: [0] } },
  { t: 60, s: [60, 60] },
]

/** In the Lottie format. */
const pulsingDot = {
  v: '5.7.0',
  fr: 30,
  ip: 0,
  op: 60,
  w: 200,
  h: 200,
  assets: [],
  layers: [
    {
      ty: 4,
      ip: 0,
      op: 60,
      st: 0,
      sr: 1,
      ks: {
        o: still(100),
        r: still(0),
        p: still([100, 100]),
        a: still([0, 0]),
        s: still([100, 100]),
      },
      shapes: [
        { ty: 'el', p: still([0, 0]), s: { a: 1, k: swell } },
        { ty: 'fl', c: still([0, 0.4, 1, 1]), o: still(60), r: 1 },
      ],
    },
  ],
}
