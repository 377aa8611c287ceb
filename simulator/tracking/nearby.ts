/*
 * Answers searches around a place with made-up pumps, police stations and trucks. Each route
 * parses its query and has scattered lay out the things of its kind, whose keys then pick names,
 * prices and numbers. Nothing found is stored: results are worked out anew from the grid for each
 * call. The truck search also puts the session's own trucks in front.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { chance, pick } from '../services/chance'
import { type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { now } from '../services/session'
import { addressOf } from './fleet'
import { kmBetween, type Position } from './roads'

/** Fuel pumps, police stations and other trucks around a place. */
export const nearby = new Hono<ServiceEnv>()

nearby.get('/nearByPetrolPumps', c => {
  const { lat, lng, fenceDis, vehicleId } = around.extend(truck.shape).parse(c.req.query())
  if (vehicleId) c.env.truck(vehicleId)
  // Prices are worked out in hundredths and rounded before the division, so they have two decimals
  // at most: a chance of 0.5 gives 10150, or 101.5, for petrol.
  const pumps = scattered('pump', { lat, lng }, fenceDis).map(({ key, place }) => ({
    petrolPumpName: pick(pumpNames, key),
    petrolPrice: Math.round(9500 + chance(key, 'petrol') * 1300) / 100,
    dieselPrice: Math.round(8700 + chance(key, 'diesel') * 800) / 100,
    latLngDTO: { ...place, ...addressOf(place) },
  }))
  return succeed(c, pumps)
})

nearby.get('/nearbysearch/police', c => {
  const { loc, radius } = policeSearch.parse(c.req.query())
  // The schema has checked that there are two numbers, but the type is still number[], hence the
  // cast. The radius comes in km, while distance goes out in metres.
  const [lat, lng] = loc as [number, number]
  const stations = scattered('police', { lat, lng }, radius).map(({ key, place, km }) => {
    const { addr, city } = addressOf(place)
    return {
      placeId: key,
      placeLat: place.lat,
      placeLng: place.lng,
      placeName: `${pick(stationNames, key)}, ${city}`,
      placeAddress: addr,
      phoneNo: `90000${Math.floor(20000 + chance(key) * 9999)}`,
      type: 'police',
      distance: Math.round(km * 1000),
    }
  })
  return succeed(c, stations)
})

nearby.get('/app/vehicle/suggestedVehicle', c => {
  const { lat, lng, fenceDis, pageNo, size } = around.extend(page.shape).parse(c.req.query())
  // Own trucks are measured where they are sighted now. They keep the fleet's order and aren't
  // sorted by distance.
  const own = c.env.trucks
    .map(({ truck, journey }) => ({ vNum: truck.number, place: journey.sighting(now()) }))
    .filter(({ place }) => kmBetween(place, { lat, lng }) <= fenceDis)
  const others = scattered('truck', { lat, lng }, fenceDis).map(({ key, place }) => {
    return { vNum: `${pick(plates, key)}${Math.floor(1000 + chance(key) * 9000)}`, place }
  })
  // Pages are cut from the joined list, so own trucks fill the first ones. With 23 found and a
  // size of 10 there are 3 pages, with none found 0. Addresses are looked up for the rows of the
  // page alone.
  const found = [...own, ...others]
  return succeed(c, {
    message: 'Success',
    success: true,
    serverTime: Date.now(),
    pageNo,
    pageSize: size,
    totalPages: Math.ceil(found.length / size),
    totalCount: found.length,
    list: found.slice(pageNo * size, (pageNo + 1) * size).map(({ vNum, place }) => {
      return { vNum, lat: place.lat, lng: place.lng, endLocation: addressOf(place).addr }
    }),
  })
})

/**
 * Query values arrive as text, hence the coercion. The limit of 50 km also bounds the work in
 * scattered: a reach of 11 means 23 by 23 squares.
 */
const around = z.object({
  lat: z.coerce.number(),
  lng: z.coerce.number(),
  /** In km. */
  fenceDis: z.coerce.number().min(0).max(50),
})

const truck = z.object({ vehicleId: wholeNumber.optional() })

const page = z.object({ pageNo: wholeNumber.min(0), size: wholeNumber.min(1) })

/**
 * The text '26.9,75.8' becomes [26.9, 75.8] first, and the check then sees numbers.
 */
const policeSearch = z.object({
  loc: z
    .string()
    .transform(text => text.split(',').map(Number))
    .refine(isPosition, 'loc: not a position'),
  radius: z.coerce.number().min(0).max(50),
})

/**
 * Text that is no number turns into NaN and fails here, as does a third part.
 */
function isPosition(numbers: number[]): boolean {
  return numbers.length === 2 && numbers.every(Number.isFinite)
}

/**
 * The things of a kind around a place, the nearest first. The whole country holds one in most
 * squares of some five km, always in the same spot.
 */
function scattered(kind: string, centre: Position, km: number) {
  // 0.05 degrees of latitude are about 5.6 km; of longitude they are fewer the further north.
  // Dividing by 5 and adding one square makes up for that: 12 km reach 4 squares each way.
  const side = 0.05
  const reach = Math.ceil(km / 5) + 1
  const [row, column] = [Math.floor(centre.lat / side), Math.floor(centre.lng / side)]
  const found: { key: string; place: Position; km: number }[] = []
  for (let i = row - reach; i <= row + reach; i++) {
    for (let j = column - reach; j <= column + reach; j++) {
      // The key comes from the square and not from the centre, so overlapping searches find the
      // same things. Latitude 26.912 lies in row 538, whichever place is asked about.
      const key = `${kind}-${i}-${j}`
      const place = {
        lat: (i + chance(key, 'lat')) * side,
        lng: (j + chance(key, 'lng')) * side,
      }
      const distance = kmBetween(place, centre)
      // The squares cover more than the circle, so those too far off drop out here. The second
      // test leaves some squares empty, by key, so a thing doesn't come and go between calls.
      if (distance <= km && chance(key, 'there') < 0.7) found.push({ key, place, km: distance })
    }
  }
  return found.sort((a, b) => a.km - b.km)
}

const pumpNames = [
  'Shree Balaji Fuels',
  'Highway Star Filling Station',
  'Kisan Seva Fuels',
  'Annapurna Service Station',
  'Jai Hind Fuel Point',
  'Sai Krupa Petroleum',
]

const stationNames = [
  'Highway Police Post',
  'Police Station',
  'Rural Police Station',
  'Traffic Police',
]

const plates = ['RJ09GB', 'GJ18AZ', 'MH14GU', 'KA25AA', 'UP78DT', 'HR38AB', 'TN28BK', 'WB11F']
