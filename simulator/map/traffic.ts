/*
 * Draws the highways that cross one map tile into a transparent image and encodes it as PNG. Each
 * highway is projected to pixels of the tile, then drawn segment by segment in a colour that
 * depends only on the segment's place along the road, so neighbouring tiles agree where they meet.
 */
import { encode } from 'fast-png'
import { highways } from './highways'
import type { Point } from './region'

const SIZE = 256
const flowing = [30, 160, 70]
const slow = [245, 150, 30]
const jammed = [200, 30, 30]
/**
 * Each step of a line paints these four pixels, which makes it two pixels thick.
 */
const corners = [
  [-1, -1],
  [0, -1],
  [-1, 0],
  [0, 0],
]
const pattern = [flowing, flowing, slow, flowing, jammed, slow, flowing]

/** The highways of one map tile, coloured by how the traffic flows. */
export function trafficTile(z: number, x: number, y: number): Uint8Array<ArrayBuffer> {
  const pixels = new Uint8Array(SIZE * SIZE * 4)
  const toPixel = ([lng, lat]: Point) => {
    const sine = Math.sin((lat * Math.PI) / 180)
    // The Web Mercator projection, as a share of the world's height from the top: the equator
    // gives 0.5, and northern latitudes give less.
    const down = 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)
    return [((lng + 180) / 360) * 2 ** z - x, down * 2 ** z - y].map(part => part * SIZE)
  }
  for (const highway of highways) {
    const line = highway.map(toPixel)
    // The colour changes every twelve points, so the seven entries of the pattern repeat after 84.
    for (let i = 1; i < line.length; i++) {
      drawLine(pixels, line[i - 1]!, line[i]!, pattern[Math.floor(i / 12) % pattern.length]!)
    }
  }
  return new Uint8Array(encode({ width: SIZE, height: SIZE, data: pixels, channels: 4 }))
}

function drawLine(pixels: Uint8Array, from: number[], to: number[], color: number[]) {
  // The margin of two pixels keeps lines just past the edge, whose thickness may still reach into
  // the tile.
  const isOutside = (axis: number) =>
    Math.max(from[axis]!, to[axis]!) < -2 || Math.min(from[axis]!, to[axis]!) > SIZE + 2
  if (isOutside(0) || isOutside(1)) return
  const [width, height] = [to[0]! - from[0]!, to[1]! - from[1]!]
  // One step for each pixel along the longer side leaves no gaps. The 1 keeps the divisions below
  // from dividing by zero when both ends coincide.
  const steps = Math.ceil(Math.max(Math.abs(width), Math.abs(height), 1))
  for (let step = 0; step <= steps; step++) {
    const left = Math.round(from[0]! + (width * step) / steps)
    const top = Math.round(from[1]! + (height * step) / steps)
    for (const [x, y] of corners) dot(pixels, left + x!, top + y!, color)
  }
}

function dot(pixels: Uint8Array, x: number, y: number, color: number[]) {
  // Without the check an x of 256 would land at the start of the next row, and an offset past the
  // end would make set throw.
  if (x >= 0 && y >= 0 && x < SIZE && y < SIZE) pixels.set([...color, 255], (y * SIZE + x) * 4)
}
