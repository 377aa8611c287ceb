/*
 * Serves the stories' tall pictures and their play icon as SVG. staticContent.ts mounts these
 * routes ahead of its catch-all, which would otherwise answer the same paths with a bare icon.
 */
import { Hono } from 'hono'
import { chance } from '../services/chance'
import { drawing } from '../services/drawings'

/** Stand-ins for the upright pictures of the stories. */
export const storyPictures = new Hono()

const FOLDER = '/new_structure/operator/gps/img'

storyPictures.get(`${FOLDER}/story/:name`, async c => {
  const name = c.req.param('name').replace(/\.\w+$/, '')
  const hue = Math.round(chance(name, 'story') * 360)
  // The icon is 96 units wide; scaled by 5 it is 480, and moved to 300, 720 its centre falls on
  // 540, 960, the centre of the circle.
  return c.body(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1080 1920" width="1080" height="1920"><path d="M0 0h1080v1920H0z" fill="hsl(${hue} 55% 78%)"/><circle cx="540" cy="960" r="400" fill="#fff"/><g transform="translate(300 720) scale(5)">${await drawing(name)}</g></svg>`,
    200,
    { 'Content-Type': 'image/svg+xml' },
  )
})

storyPictures.get(`${FOLDER}/arpt_play_icon.png`, c =>
  c.body(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 62 62"><circle cx="31" cy="31" r="31" fill="#000a"/><path d="m24 18 22 13-22 13z" fill="#fff"/></svg>',
    200,
    { 'Content-Type': 'image/svg+xml' },
  ),
)
