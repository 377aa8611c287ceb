import { type Position, roads, towns } from '../tracking/roads'
import { cities, furtherHighways, type Point } from './region'

export const places = [...new Map([...cities, ...towns].map(place => [place.name, place])).values()]

/** The roads on which the sample trucks drive, and the others that a map would miss. */
export const highways: Point[][] = [
  ...Object.values(roads).map(road => road.points.map(coordinates)),
  ...furtherHighways.map(names => {
    return names.map(name => coordinates(places.find(place => place.name === name)!))
  }),
]

export function coordinates({ lat, lng }: Position): Point {
  return [Number(lng.toFixed(5)), Number(lat.toFixed(5))]
}
