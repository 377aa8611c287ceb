/*
 * Makes up the 320 trucks on offer when the module loads. Each truck is built from its order id:
 * draws named after what they decide settle the city, model, age and the rest, and price, distance
 * and fuel then follow from the model and age. A new property should get a draw name of its own,
 * so that it does not move in step with another.
 */
import { chance, pick } from '../services/chance'
import { type Brand, brandOf, brands, cities, fuels, type Model } from './catalogue'

/** A truck that another owner offers. */
export interface TruckForSale {
  orderId: number
  number: string
  brand: Brand
  model: Model
  year: number
  fuel: string
  km: number
  /** Rupees. */
  price: number
  city: string
  town: string
  state: string
  seller: string
  phone: string
  /** Papers that have run out. */
  expired: number
  photos: string[]
  hasVideo: boolean
}

const AMOUNT = 320
const models = brands.flatMap(({ models }) => models)
const sellers = [
  'Ramesh Yadav',
  'Gurpreet Singh',
  'Imran Khan',
  'Suresh Patil',
  'Anita Sharma',
  'Venkat Rao',
  'Bharat Solanki',
  'Joseph Mathew',
  'Sunita Devi',
  'Prakash Choudhary',
]
const views = ['side', 'front', 'back', 'cabin', 'meter']

/**
 * Ids run from 5001 to 5320. The lists above must be set before this line, as `truckForSale` reads
 * them at once.
 */
export const trucksForSale: TruckForSale[] = Array.from({ length: AMOUNT }, (_, i) =>
  truckForSale(5001 + i),
)

function truckForSale(orderId: number): TruckForSale {
  const luck = (what: string) => chance(orderId, what)
  const city = luck('near') < 0.68 ? cities[0]! : pick(cities.slice(1), orderId, 'city')
  const model = pick(models, orderId, 'model')
  const age = 1 + Math.floor(luck('age') * 14)
  // I, O and Q are left out.
  const letters = 'ABCDEFGHJKLMNPRSTUVWXYZ'
  const letter = (what: string) => pick([...letters], orderId, what)
  const digits = String(Math.floor(luck('number') * 10_000)).padStart(4, '0')
  // With a model price of 2,000,000, an age of 2 and a price draw of 0.5, the price is 2,000,000 ×
  // 0.7744 × 1 = 1,548,800, rounded to 1,550,000. A distance draw of 0.5 gives 2 × 26,000 × 0.9 =
  // 46,800 km.
  return {
    orderId,
    number: `${city.rto}${10 + Math.floor(luck('office') * 40)}${letter('a')}${letter('b')}${digits}`,
    brand: brandOf(model),
    model,
    year: 2025 - age,
    fuel: fuelOf(model, luck('fuel')),
    km: Math.round((age * 26_000 * (0.4 + luck('km'))) / 100) * 100,
    price: Math.round((model.price * 0.88 ** age * (0.85 + 0.3 * luck('price'))) / 5000) * 5000,
    city: city.name,
    town: pick(city.towns, orderId, 'town'),
    state: city.state,
    seller: pick(sellers, orderId, 'seller'),
    phone: `90000${10_000 + (orderId % 90_000)}`,
    expired: luck('papers') < 0.6 ? 0 : 1 + Math.floor(luck('expired') * 3),
    // Some sellers are in a hurry: few photos, or none.
    photos: luck('photos') < 0.06 ? [] : views.slice(0, 1 + Math.floor(luck('photo') * 5)),
    hasVideo: luck('video') < 0.18,
  }
}

/**
 * Above 12,000 the draw does not matter. The third fuel needs a draw of at least 0.9 and a weight
 * of at most 4000: 3000 with 0.95 gets it, 7500 with 0.95 gets the second.
 */
function fuelOf(model: Model, luck: number): string {
  if (model.gvw > 12_000) return fuels[0]!.key
  if (luck < 0.68) return fuels[0]!.key
  return luck < 0.9 || model.gvw > 4000 ? fuels[1]!.key : fuels[2]!.key
}
