import { Journey, type Movement, planTrip, type Trip } from './journey'
import { nearestTown, type Position, roads } from './roads'

/** A truck of the sample fleet. */
export interface Truck {
  id: number
  number: string
  model: string
  driver: string
  driverPhone: string
  /** The address of a device that can be unlocked over Bluetooth. */
  macId?: string
  trip: Trip
}

type TruckRow = [
  id: number,
  number: string,
  model: string,
  driver: string,
  road: keyof typeof roads,
  /** Its mean speed on the road, in km/h. */
  pace: number,
  /** What it does when a fleet begins, and how far along its road. */
  mode: Movement,
  share: number,
]

/** The first truck drives when a fleet begins, and goes on for two hours. */
const rows: TruckRow[] = [
  [1001, 'HR55AK4821', '14-wheel open body', 'Ramesh Yadav', 'delhiMumbai', 44, 'DRIVING', 0.35],
  [1002, 'RJ14GG7306', '10-wheel container', 'Mukesh Gurjar', 'delhiMumbai', 40, 'STOPPAGE', 0.6],
  [1003, 'KA01AL9043', '12-wheel open body', 'Basava Patil', 'mumbaiChennai', 43, 'DRIVING', 0.7],
  [1004, 'UP32LN8864', '14-wheel trailer', 'Suresh Maurya', 'agraKolkata', 39, 'NO_INFO', 0.3],
  [1005, 'MH04KF2187', '6-wheel container', 'Santosh Jadhav', 'mumbaiChennai', 46, 'STOPPAGE', 0.2],
  [1006, 'TN22DC6175', '12-wheel tanker', 'Murugan S', 'kolkataChennai', 42, 'DRIVING', 0.8],
  [1007, 'GJ01JT5590', '10-wheel open body', 'Bharat Solanki', 'delhiMumbai', 45, 'DRIVING', 0.8],
  [1008, 'MP09HH3412', '14-wheel open body', 'Dinesh Rajput', 'agraBengaluru', 41, 'DRIVING', 0.3],
  [1009, 'TS08UB5729', '10-wheel container', 'Srinu Reddy', 'agraBengaluru', 44, 'STOPPAGE', 0.7],
  [1010, 'AP16TE9901', '12-wheel open body', 'Venkat Rao', 'kolkataChennai', 40, 'STOPPAGE', 0.5],
  [1011, 'WB23E7745', '6-wheel open body', 'Tapan Das', 'agraKolkata', 45, 'DRIVING', 0.7],
  [1012, 'OD02BQ1836', '10-wheel tipper', 'Prakash Das', 'kolkataChennai', 38, 'NO_INFO', 0.1],
  [1013, 'DL1GC6392', '6-wheel container', 'Harish Kumar', 'agraBengaluru', 46, 'DRIVING', 0.6],
  [1014, 'MH12RN4478', '14-wheel trailer', 'Ganesh Shinde', 'mumbaiChennai', 39, 'DRIVING', 0.1],
]

const bluetoothDevices: Record<number, string> = {
  1002: 'C4BE843EABBE',
  1004: 'C4BE843ECBC4',
  1009: 'C4BE843F1BD3',
}

export const trucks: Truck[] = rows.map(row => {
  const [id, number, model, driver, road, pace, mode, share] = row
  return {
    id,
    number,
    model,
    driver,
    driverPhone: `90000${id}0`,
    macId: bluetoothDevices[id],
    trip: planTrip(roads[road], pace, { mode, share }),
  }
})

/**
 * What the host says of the truck that it opens a module for. The fleet's start is the moment
 * of the session's first service call; both times are in milliseconds.
 */
export function vehicleDataForHost(truckId: number, now: number, fleetStart = now) {
  const truck = trucks.find(({ id }) => id === truckId)
  if (!truck) throw new Error(`No truck ${truckId} in the sample fleet`)
  const journey = new Journey(truck.trip, fleetStart / 1000)
  const seen = journey.sighting(now / 1000)
  return {
    vId: truck.id,
    vNo: truck.number,
    ...addressOf(seen),
    lat: seen.lat,
    lng: seen.lng,
    angle: seen.heading,
    speed: String(seen.speed),
    mode: seen.mode,
    disInKM: String(Math.round(journey.kmBetween(midnight(now / 1000), now / 1000))),
    routingPageData: 'GPS_VD_LIVE',
    isNewFlowEnabel: true,
    isTheft: false,
    isPlayRouteNewAbFlow: true,
    getGeofenceMarkerLimit: 50,
    isSatellite: 1,
  }
}

/** An address as the service writes it, made from the nearest town. */
export function addressOf(place: Position): { addr: string; city: string; state: string } {
  const { town, km } = nearestTown(place)
  const road = Object.values(roads).find(({ towns }) => towns.includes(town))!.name
  const distance = km < 3 ? '' : `${Math.round(km)} km from `
  const addr = `${road}, ${distance}${town.name}, ${town.state} ${town.pincode}`
  return { addr, city: town.name, state: town.state }
}

/** The start of the day in India, in seconds as all times of the service. */
export function midnight(at: number): number {
  return Math.floor((at + indiaOffset) / 86400) * 86400 - indiaOffset
}

const indiaOffset = 5.5 * 3600
