import type { MapEdges } from './mapArea'
import type { Area, Point } from './mercator'

export type Size = { width: number; height: number }

/** Pixels that a marker takes around its place. */
const HALF_MARKER = 32
/** A place that was brought to the very edge of the area lies there only about. */
const ROUNDING = 1
/** Pixels that a pin takes above and beside its place. */
const PIN_HEIGHT = 48
const PIN_ASIDE = 20

/** The part of a map that no other view covers. */
export function freeAreaOf({ width, height }: Size, covered: MapEdges): Area {
  const { top, right, bottom, left } = covered
  return { left, top, right: width - right, bottom: height - bottom }
}

/** Where the camera's target lies: with the room above it in the middle, and never out of the area. */
export function aimIn({ left, top, right, bottom }: Area, roomAbove: number): Point {
  const middle = (top + bottom) / 2
  const lowest = Math.max(middle, bottom - HALF_MARKER)
  return { x: (left + right) / 2, y: Math.min(middle + roomAbove / 2, lowest) }
}

/** The map's library puts the target in the middle of what its padding leaves. */
export function paddingAround({ x, y }: Point, { width, height }: Size): MapEdges {
  const [aside, above] = [width - 2 * x, height - 2 * y]
  return {
    left: Math.max(0, -aside),
    right: Math.max(0, aside),
    top: Math.max(0, -above),
    bottom: Math.max(0, above),
  }
}

/** Where pins and trucks may stand: `padding` pixels away from the map's edges if there is room. */
export function areaForPins(free: Area, { width, height }: Size, padding: number): Area {
  const beside = Math.min(padding, 0.2 * width)
  const over = Math.min(padding, 0.2 * height)
  return {
    left: Math.max(beside, free.left + HALF_MARKER),
    top: Math.max(over, free.top + PIN_HEIGHT),
    right: Math.min(width - beside, free.right - HALF_MARKER),
    bottom: Math.min(height - over, free.bottom - HALF_MARKER),
  }
}

/** The part of it whose middle is low enough for a window so many pixels high above it. */
export function areaBelowWindow(pins: Area, free: Area, windowHeight: number): Area {
  const least = PIN_HEIGHT / 2
  const lowest = free.bottom - least
  const middle = Math.min(lowest, Math.max((pins.top + pins.bottom) / 2, free.top + windowHeight))
  const half = Math.max(least, Math.min((pins.bottom - pins.top) / 2, free.bottom - middle))
  return { ...pins, top: middle - half, bottom: middle + half }
}

/** How far the map has to move until a place and so many pixels above it are in the area. */
export function wayInto({ left, top, right, bottom }: Area, { x, y }: Point, above: number): Point {
  return {
    x: x - Math.max(left + PIN_ASIDE, Math.min(right - PIN_ASIDE, x)),
    y: y - Math.min(bottom, Math.max(top + above, y)),
  }
}

/** The same for a marker whose place is its middle. */
export const wayForMarker = (area: Area, place: Point, above: number): Point =>
  wayInto({ ...area, bottom: area.bottom - HALF_MARKER }, place, above)

/**
 * How far the map has to move until a tapped place has room for its window, and neither it nor a truck lies in the
 * lower left corner that something covers. They go up out of it, or aside where the window leaves no room.
 */
export function wayForWindow(
  free: Area,
  place: Point,
  above: number,
  corner: Size,
  trucks: readonly Point[],
): Point {
  const { x, y } = wayInto(free, place, above)
  const lowest = free.bottom - HALF_MARKER
  const right = free.left + corner.width + HALF_MARKER
  const shown = [place, ...trucks]
    .map(point => ({ x: point.x - x, y: point.y - y }))
    .filter(point => isIn(free, point))
  const up = shown.map(point => point.y - lowest + (point.x < right ? corner.height : 0))
  const highest = Math.max(0, ...up)
  if (place.y - y - highest >= free.top + above) return { x, y: y + highest }
  const aside = shown.map(point => (point.y > lowest - corner.height ? right - point.x : 0))
  return { x: Math.max(x - Math.max(0, ...aside), place.x - free.right + PIN_ASIDE), y }
}

/** Whether a place is in the area, and so can have a window. */
export const isIn = ({ left, top, right, bottom }: Area, { x, y }: Point): boolean =>
  x >= left - ROUNDING && x <= right + ROUNDING && y >= top - ROUNDING && y <= bottom + ROUNDING

type WindowPlace = {
  /** Its upper left corner. */
  at: Point
  /** Less than 1 where it is higher than the area. */
  scale: number
  /** Over it where there is room neither above nor below. */
  side: 'above' | 'below' | 'over'
  /** Pixels from its left edge to the place that it belongs to. */
  pointer: number
}

/**
 * Where a window stands whose edge is `gap` pixels away from its place: near an edge of the area it moves
 * aside, and without room above the place it stands below. Nowhere while the place is covered.
 */
export function windowPlace(
  area: Area,
  place: Point,
  size: Size,
  gap: number,
): WindowPlace | undefined {
  if (!isIn(area, place)) return undefined
  const { left, top, right, bottom } = area
  const { x, y } = place
  const scale = Math.min(1, (bottom - top) / size.height)
  const [width, height] = [scale * size.width, scale * size.height]
  const aside = Math.max(left, Math.min(right - width, x - width / 2))
  const above = y - gap - height
  const isBelow = above < top && y + gap + height <= bottom
  return {
    at: { x: aside, y: isBelow ? y + gap : Math.max(top, above) },
    scale,
    side: isBelow ? 'below' : top - above > gap / 2 ? 'over' : 'above',
    pointer: (x - aside) / scale,
  }
}

/** How high a window may be whose place is where the camera aims. */
export const roomForWindow = ({ top, bottom }: Area, gap: number): number =>
  bottom - top - gap - HALF_MARKER
