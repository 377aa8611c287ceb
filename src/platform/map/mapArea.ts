import { createContext } from 'react'

/** Pixels at each edge of a map that other views cover. */
export type MapEdges = { top: number; right: number; bottom: number; left: number }

const nothingCovered: MapEdges = { top: 0, right: 0, bottom: 0, left: 0 }

/** How the maps below are laid out. */
export const MapAreaContext = createContext({
  covered: nothingCovered,
  /** Out of sight: the map gives its memory back, and returns as it was. */
  rests: false,
})
