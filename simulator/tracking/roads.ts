/** Long highways of India as chains of the towns on them, and places on those highways. */
export interface Town {
  name: string
  state: string
  pincode: string
  lat: number
  lng: number
}

export interface Position {
  lat: number
  lng: number
}

export interface Road {
  /**
   * Not unique: two of the roads are called NH 48, so the key in roads tells them apart.
   */
  name: string
  towns: Town[]
  /**
   * The drawn line, much denser than the towns; milestones runs parallel to it, index by index.
   */
  points: Position[]
  /** The distance from the road's start to each point, in km. */
  milestones: number[]
  /**
   * Equal to the last milestone, so it measures the drawn curve and not the straight lines between
   * towns.
   */
  km: number
}

/**
 * The order of the rows is the course of the road, and km count from its first town. These calls
 * run while the module loads, which works because road, bend and kmBetween are function
 * declarations and hoisted. As const arrow functions further down they would not be ready yet.
 */
export const roads = {
  delhiMumbai: road('NH 48', [
    ['Gurugram', 'Haryana', 122001, 28.459, 77.026],
    ['Dharuhera', 'Haryana', 123106, 28.206, 76.797],
    ['Neemrana', 'Rajasthan', 301705, 27.988, 76.388],
    ['Kotputli', 'Rajasthan', 303108, 27.702, 76.199],
    ['Shahpura', 'Rajasthan', 303103, 27.388, 75.958],
    ['Jaipur', 'Rajasthan', 302001, 26.912, 75.787],
    ['Dudu', 'Rajasthan', 303008, 26.68, 75.23],
    ['Kishangarh', 'Rajasthan', 305801, 26.59, 74.855],
    ['Bijainagar', 'Rajasthan', 305624, 25.93, 74.63],
    ['Bhilwara', 'Rajasthan', 311001, 25.347, 74.641],
    ['Chittorgarh', 'Rajasthan', 312001, 24.888, 74.627],
    ['Udaipur', 'Rajasthan', 313001, 24.585, 73.712],
    ['Kherwara', 'Rajasthan', 313803, 23.98, 73.58],
    ['Shamlaji', 'Gujarat', 383355, 23.69, 73.39],
    ['Himatnagar', 'Gujarat', 383001, 23.598, 72.966],
    ['Ahmedabad', 'Gujarat', 380001, 23.022, 72.571],
    ['Nadiad', 'Gujarat', 387001, 22.692, 72.863],
    ['Vadodara', 'Gujarat', 390001, 22.307, 73.181],
    ['Bharuch', 'Gujarat', 392001, 21.705, 72.996],
    ['Surat', 'Gujarat', 395003, 21.17, 72.831],
    ['Navsari', 'Gujarat', 396445, 20.946, 72.952],
    ['Valsad', 'Gujarat', 396001, 20.599, 72.934],
    ['Vapi', 'Gujarat', 396191, 20.389, 72.911],
    ['Manor', 'Maharashtra', 401403, 19.727, 72.914],
    ['Thane', 'Maharashtra', 400601, 19.218, 72.978],
  ]),
  mumbaiChennai: road('NH 48', [
    ['Navi Mumbai', 'Maharashtra', 400703, 19.033, 73.03],
    ['Khopoli', 'Maharashtra', 410203, 18.785, 73.345],
    ['Pune', 'Maharashtra', 411001, 18.52, 73.857],
    ['Satara', 'Maharashtra', 415001, 17.68, 74.018],
    ['Karad', 'Maharashtra', 415110, 17.289, 74.182],
    ['Kolhapur', 'Maharashtra', 416003, 16.705, 74.243],
    ['Nipani', 'Karnataka', 591237, 16.399, 74.381],
    ['Belagavi', 'Karnataka', 590001, 15.85, 74.498],
    ['Dharwad', 'Karnataka', 580001, 15.459, 75.008],
    ['Haveri', 'Karnataka', 581110, 14.795, 75.4],
    ['Davanagere', 'Karnataka', 577001, 14.464, 75.922],
    ['Chitradurga', 'Karnataka', 577501, 14.225, 76.398],
    ['Sira', 'Karnataka', 572137, 13.741, 76.904],
    ['Tumakuru', 'Karnataka', 572101, 13.34, 77.101],
    ['Bengaluru', 'Karnataka', 560001, 12.972, 77.595],
    ['Hosur', 'Tamil Nadu', 635109, 12.741, 77.825],
    ['Krishnagiri', 'Tamil Nadu', 635001, 12.519, 78.214],
    ['Vaniyambadi', 'Tamil Nadu', 635751, 12.682, 78.62],
    ['Vellore', 'Tamil Nadu', 632001, 12.917, 79.133],
    ['Kanchipuram', 'Tamil Nadu', 631501, 12.834, 79.704],
    ['Sriperumbudur', 'Tamil Nadu', 602105, 12.968, 79.942],
    ['Chennai', 'Tamil Nadu', 600001, 13.083, 80.271],
  ]),
  agraBengaluru: road('NH 44', [
    ['Agra', 'Uttar Pradesh', 282001, 27.177, 78.008],
    ['Dholpur', 'Rajasthan', 328001, 26.7, 77.893],
    ['Gwalior', 'Madhya Pradesh', 474001, 26.218, 78.183],
    ['Jhansi', 'Uttar Pradesh', 284001, 25.448, 78.569],
    ['Lalitpur', 'Uttar Pradesh', 284403, 24.688, 78.412],
    ['Sagar', 'Madhya Pradesh', 470001, 23.839, 78.738],
    ['Narsinghpur', 'Madhya Pradesh', 487001, 22.947, 79.194],
    ['Lakhnadon', 'Madhya Pradesh', 480886, 22.6, 79.602],
    ['Seoni', 'Madhya Pradesh', 480661, 22.086, 79.543],
    ['Nagpur', 'Maharashtra', 440001, 21.146, 79.088],
    ['Hinganghat', 'Maharashtra', 442301, 20.549, 78.838],
    ['Adilabad', 'Telangana', 504001, 19.664, 78.532],
    ['Nirmal', 'Telangana', 504106, 19.096, 78.344],
    ['Kamareddy', 'Telangana', 503111, 18.325, 78.341],
    ['Hyderabad', 'Telangana', 500001, 17.385, 78.487],
    ['Jadcherla', 'Telangana', 509301, 16.763, 78.144],
    ['Kurnool', 'Andhra Pradesh', 518001, 15.828, 78.037],
    ['Gooty', 'Andhra Pradesh', 515401, 15.116, 77.634],
    ['Anantapur', 'Andhra Pradesh', 515001, 14.682, 77.6],
    ['Penukonda', 'Andhra Pradesh', 515110, 14.085, 77.596],
    ['Chikkaballapur', 'Karnataka', 562101, 13.435, 77.728],
    ['Yelahanka', 'Karnataka', 560064, 13.101, 77.596],
  ]),
  agraKolkata: road('NH 19', [
    ['Agra', 'Uttar Pradesh', 282001, 27.177, 78.008],
    ['Firozabad', 'Uttar Pradesh', 283203, 27.159, 78.396],
    ['Etawah', 'Uttar Pradesh', 206001, 26.777, 79.022],
    ['Auraiya', 'Uttar Pradesh', 206122, 26.466, 79.512],
    ['Kanpur', 'Uttar Pradesh', 208001, 26.45, 80.332],
    ['Fatehpur', 'Uttar Pradesh', 212601, 25.93, 80.813],
    ['Prayagraj', 'Uttar Pradesh', 211001, 25.436, 81.846],
    ['Varanasi', 'Uttar Pradesh', 221001, 25.318, 82.974],
    ['Sasaram', 'Bihar', 821115, 24.949, 84.031],
    ['Aurangabad', 'Bihar', 824101, 24.752, 84.374],
    ['Barhi', 'Jharkhand', 825405, 24.305, 85.42],
    ['Bagodar', 'Jharkhand', 825322, 24.083, 85.828],
    ['Dhanbad', 'Jharkhand', 826001, 23.796, 86.43],
    ['Asansol', 'West Bengal', 713301, 23.674, 86.953],
    ['Durgapur', 'West Bengal', 713201, 23.52, 87.312],
    ['Bardhaman', 'West Bengal', 713101, 23.232, 87.862],
    ['Dankuni', 'West Bengal', 712311, 22.678, 88.291],
  ]),
  kolkataChennai: road('NH 16', [
    ['Howrah', 'West Bengal', 711101, 22.596, 88.264],
    ['Kharagpur', 'West Bengal', 721301, 22.346, 87.232],
    ['Balasore', 'Odisha', 756001, 21.494, 86.933],
    ['Bhadrak', 'Odisha', 756100, 21.058, 86.5],
    ['Cuttack', 'Odisha', 753001, 20.463, 85.883],
    ['Bhubaneswar', 'Odisha', 751001, 20.296, 85.825],
    ['Brahmapur', 'Odisha', 760001, 19.315, 84.794],
    ['Palasa', 'Andhra Pradesh', 532221, 18.772, 84.41],
    ['Srikakulam', 'Andhra Pradesh', 532001, 18.297, 83.897],
    ['Visakhapatnam', 'Andhra Pradesh', 530001, 17.72, 83.22],
    ['Tuni', 'Andhra Pradesh', 533401, 17.359, 82.546],
    ['Rajahmundry', 'Andhra Pradesh', 533101, 17.0, 81.804],
    ['Eluru', 'Andhra Pradesh', 534001, 16.711, 81.095],
    ['Vijayawada', 'Andhra Pradesh', 520001, 16.506, 80.648],
    ['Guntur', 'Andhra Pradesh', 522001, 16.307, 80.437],
    ['Ongole', 'Andhra Pradesh', 523001, 15.506, 80.05],
    ['Kavali', 'Andhra Pradesh', 524201, 14.916, 79.994],
    ['Nellore', 'Andhra Pradesh', 524001, 14.443, 79.987],
    ['Naidupeta', 'Andhra Pradesh', 524126, 13.907, 79.895],
    ['Red Hills', 'Tamil Nadu', 600052, 13.186, 80.184],
  ]),
}

/**
 * Agra begins two roads and so appears twice. Whoever needs each town once has to sort that out.
 */
export const towns = Object.values(roads).flatMap(road => road.towns)

/** The place that lies so many km after the start of a road. */
export function pointOn(road: Road, km: number): Position {
  // Binary search for the two neighbouring points around km. For a km on the road, milestones[low]
  // <= km holds throughout, and high stays beyond km or at the last point. With milestones 0, 1,
  // 2, 3 and km 1.4, low moves to 1, then high to 2.
  let low = 0
  let high = road.points.length - 1
  while (high - low > 1) {
    const middle = (low + high) >> 1
    if (road.milestones[middle]! <= km) low = middle
    else high = middle
  }
  const [start, end] = [road.milestones[low]!, road.milestones[high]!]
  // How far km lies between the two milestones: 0.4 for 1.4 between 1 and 2. The clamp puts a km
  // below 0 at the road's start and one beyond its length at the end.
  const share = Math.min(1, Math.max(0, (km - start) / (end - start)))
  return between(road.points[low]!, road.points[high]!, share)
}

export function nearestTown(place: Position): { town: Town; km: number } {
  // Infinity lets the first town win the first comparison. As only a smaller distance replaces the
  // nearest, the earlier of two equally near towns stays.
  let nearest = { town: towns[0]!, km: Number.POSITIVE_INFINITY }
  for (const town of towns) {
    const km = kmBetween(place, town)
    if (km < nearest.km) nearest = { town, km }
  }
  return nearest
}

/** Great-circle distance. */
export function kmBetween(a: Position, b: Position): number {
  // The squared sine of half the angle: dividing by 360 instead of 180 halves it on the way to
  // radians.
  const half = (degrees: number) => Math.sin((degrees * Math.PI) / 360) ** 2
  const cos = (degrees: number) => Math.cos((degrees * Math.PI) / 180)
  // The haversine formula, which stays exact for the short steps between road points. With the
  // Earth's radius of 6371 km, one degree of latitude comes to about 111.2 km.
  const chord = half(b.lat - a.lat) + cos(a.lat) * cos(b.lat) * half(b.lng - a.lng)
  return 2 * 6371 * Math.asin(Math.sqrt(chord))
}

/** Degrees clockwise from north. */
export function headingFrom(a: Position, b: Position): number {
  // A degree of longitude shrinks with the cosine of the latitude, so it is scaled to match one of
  // latitude. This treats the ground as flat, which suits points close together.
  const east = (b.lng - a.lng) * Math.cos((a.lat * Math.PI) / 180)
  // East goes first into atan2, so that 0 is north and angles grow clockwise. Adding 360 and
  // taking the remainder lifts negative ones: due west is -90 and becomes 270. Two equal points
  // give 0.
  return ((Math.atan2(east, b.lat - a.lat) * 180) / Math.PI + 360) % 360
}

/** The place so many km away, in a direction in degrees clockwise from north. */
export function awayFrom({ lat, lng }: Position, km: number, heading: number): Position {
  const angle = (heading * Math.PI) / 180
  // 111.2 km to a degree agrees with the radius in kmBetween. Going 3 km at 120 degrees from
  // latitude 26.912 takes about 0.0135 off the latitude and adds about 0.026 to the longitude,
  // which is divided by the cosine because its degrees are shorter there. Like headingFrom it
  // reckons on flat ground, so it is meant for short distances.
  const degrees = km / 111.2
  return {
    lat: lat + degrees * Math.cos(angle),
    lng: lng + (degrees * Math.sin(angle)) / Math.cos((lat * Math.PI) / 180),
  }
}

/**
 * Name and state are both strings, and lat and lng both numbers, so the compiler won't notice if a
 * row has them swapped.
 */
type TownRow = [name: string, state: string, pincode: number, lat: number, lng: number]

/**
 * Needs at least two rows: with a single point the road has no length, and pointOn would divide
 * zero by zero.
 */
function road(name: string, rows: TownRow[]): Road {
  const towns = rows.map(([name, state, pincode, lat, lng]) => {
    return { name, state, pincode: String(pincode), lat, lng }
  })
  const points = bend(towns)
  // A running sum over neighbouring points. It has to rise from each point to the next, since
  // pointOn searches it by halves and divides by the difference of two neighbours.
  const milestones = [0]
  for (let i = 1; i < points.length; i++) {
    milestones.push(milestones[i - 1]! + kmBetween(points[i - 1]!, points[i]!))
  }
  return { name, towns, points, milestones, km: milestones.at(-1)! }
}

/** A smooth line through all towns (Catmull-Rom), with a point about every km. */
function bend(towns: Position[]): Position[] {
  const points: Position[] = []
  for (let i = 0; i < towns.length - 1; i++) {
    const [from, to] = [towns[i]!, towns[i + 1]!]
    // The curve needs a town on either side of the pair. At the ends of the road there is none, so
    // the end town itself stands in for it.
    const [before, after] = [towns[i - 1] ?? from, towns[i + 2] ?? to]
    // Rounded up, so two different towns get at least one step, each about a km or less along the
    // straight line. A pair 40.3 km apart gets 41.
    const steps = Math.ceil(kmBetween(from, to))
    // Stops short of the second town, because the next pair begins with it. A point put in twice
    // would give two equal milestones.
    for (let step = 0; step < steps; step++) {
      const t = step / steps
      // Runs from b at t = 0 to c at t = 1, so the line meets each town exactly; a and d only
      // shape the bend. Evenly spaced values 0, 1, 2, 3 give 1.5 at t = 0.5.
      const curve = (a: number, b: number, c: number, d: number) =>
        b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)))
      points.push({
        lat: curve(before.lat, from.lat, to.lat, after.lat),
        lng: curve(before.lng, from.lng, to.lng, after.lng),
      })
    }
  }
  // The last town is no pair's start, so it is added here. The mapping leaves its name, state and
  // pincode behind, so that the points are bare positions.
  return [...points, towns.at(-1)!].map(({ lat, lng }) => ({ lat, lng }))
}

/**
 * A straight line in degrees, from a at share 0 to b at share 1. That is close enough for pointOn,
 * whose two points lie about a km apart.
 */
function between(a: Position, b: Position, share: number): Position {
  return { lat: a.lat + (b.lat - a.lat) * share, lng: a.lng + (b.lng - a.lng) * share }
}
