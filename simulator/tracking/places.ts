/*
 * Imitates a geocoding service without calling one. When the module loads, it derives a fixed list
 * of places from the towns on the roads; text search and lookup by id read that list, while
 * reverse geocoding starts from the nearest town. The answers share one envelope, with a list even
 * for a single place.
 */
import { Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import { type ServiceEnv, succeed } from '../services/envelope'
import { addressOf } from './fleet'
import { awayFrom, nearestTown, type Position, type Town, towns } from './roads'

/** The place search, which knows the towns on the fleet's roads. */
export const places = new Hono<ServiceEnv>()

places.get('/rest/orvane/kestrav/autocomplete', c => {
  const wanted = (c.req.query('text') ?? '').trim().toLowerCase()
  // The address holds state and pincode as well, so 'rajasthan' or '302001' finds places too.
  const found = knownPlaces.filter(({ address }) => address.toLowerCase().includes(wanted))
  const startsSo = found.filter(({ name }) => name.toLowerCase().startsWith(wanted))
  // A Set keeps the first of two equal entries, so names that start with the text lead and don't
  // appear again. 'jaipur' gives Jaipur before 'Transport Nagar, Jaipur'. Blank text would match
  // everything, hence the empty list.
  return succeed(c, lookup(wanted ? [...new Set([...startsSo, ...found])].slice(0, 10) : []))
})

places.get('/rest/orvane/kestrav/place/:id/detail', c => {
  const place = knownPlaces.find(({ id }) => id === c.req.param('id'))
  if (!place) throw new HTTPException(404, { message: 'Place not found' })
  return succeed(c, lookup([place]))
})

places.get('/rest/orvane/kestrav/reverseGeoCode', c => {
  const { lat, long } = position.parse(c.req.query())
  const { town } = nearestTown({ lat, lng: long })
  const { addr } = addressOf({ lat, lng: long })
  return succeed(c, lookup([{ id: `${lat},${long}`, ...partsOf(town), address: addr, name: addr }]))
})

const lookup = (list: object[]) => ({ response: 'OK', error: null, list })

const position = z.object({
  lat: z.coerce.number().min(-90).max(90),
  long: z.coerce.number().min(-180).max(180),
})

// Two roads can begin in one town.
const townsByName = new Map(towns.map(town => [town.name, town]))
/**
 * Three places for each town: itself, one 3 km to the south-east and one 1 km to the north-west.
 */
const knownPlaces = [...townsByName.values()].flatMap(town => [
  placeIn(town, town.name, town),
  placeIn(town, `Transport Nagar, ${town.name}`, awayFrom(town, 3, 120)),
  placeIn(town, `Bus Stand, ${town.name}`, awayFrom(town, 1, 300)),
])

/**
 * The id follows from the name, 'Bus Stand, Jaipur' becoming 'bus-stand-jaipur', so names must
 * stay unique for the lookup by id. Coordinates go out longitude first.
 */
function placeIn(town: Town, name: string, { lat, lng }: Position) {
  return {
    id: name.toLowerCase().replace(/\W+/g, '-'),
    location: { type: 'PLACE', point: { coordinates: [lng, lat] } },
    ...partsOf(town),
    address: `${name}, ${town.state} ${town.pincode}`,
    name,
  }
}

/**
 * The town's name stands in for district, subdistrict and locality alike.
 */
function partsOf({ name, state, pincode }: Town) {
  return {
    country: 'India',
    state,
    district: name,
    subDistrict: name,
    village: null,
    locality: name,
    premise: null,
    pincode,
    streetAddress: null,
    addressType: ['locality'],
  }
}
