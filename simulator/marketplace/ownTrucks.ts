/*
 * Keeps the trucks that the session's owner offers for sale, together with the files uploaded for
 * them. A new `Seller` starts with five sample listings or none, depending on a switch, and `save`
 * then adds or changes listings in memory. `vehicleDetails` makes up the data of a truck from its
 * number, both for the samples and for lookups by other modules.
 */
import { chance } from '../services/chance'
import type { Session } from '../services/session'
import { trucks } from '../tracking/fleet'
import { type Brand, brands, type Model } from './catalogue'
import { contentAddress } from './pictures'

/** A truck that the owner of the session offers, as far as he has come with it. */
export interface OwnListing {
  order_id: number
  order_status: string
  /**
   * Day, month, year, as in "02-04-2025".
   */
  created_at: string
  /**
   * Null for a listing that was not approved when created; saving does not change it.
   */
  view_count: number | null
  contacts: number
  /**
   * The form as last sent. Ids are numbers in the samples but may be text after a save, so readers
   * convert them.
   */
  request: Record<string, any>
}

/** A seller with his trucks for sale, one in every state. */
export class Seller {
  /**
   * Newest first after a save. Saving a new listing replaces the array instead of changing it, so
   * do not hold on to an old reference.
   */
  listings: OwnListing[]
  /** What was uploaded, by its key. */
  readonly files = new Map<string, { type: string; content: ArrayBuffer }>()
  /**
   * The number last given out. It is raised before use, so the first order is 9001, and a deleted
   * number does not come back.
   */
  #orders = 9000

  constructor(session: Session) {
    const empty = session.switches.ownTrucks === 'none'
    this.listings = empty
      ? []
      : [
          this.#listing(0, 'INCOMPLETE', { price: null, photos: 0, contacts: 0 }),
          this.#listing(1, 'APPROVE', { price: 1_250_000, photos: 4, contacts: 23 }),
          this.#listing(2, 'PENDING', { price: 780_000, photos: 2, contacts: 0 }),
          this.#listing(3, 'REJECT', { price: 2_100_000, photos: 1, contacts: 1 }),
          this.#listing(4, 'APPROVE', { price: 540_000, photos: 0, contacts: 3 }),
        ]
  }

  save(request: OwnListing['request'], listing?: OwnListing): OwnListing {
    // Changes the listing in place: number, date, views and contacts stay, while the request is
    // replaced whole, not merged.
    if (listing) return Object.assign(listing, { request, order_status: statusOf(request) })
    const created = {
      order_id: ++this.#orders,
      order_status: statusOf(request),
      created_at: today(),
      view_count: null,
      contacts: 0,
      request,
    }
    this.listings = [created, ...this.listings]
    return created
  }

  /**
   * `place` picks both the truck of the fleet and the date, so the fleet needs at least five
   * trucks.
   */
  #listing(
    place: number,
    status: string,
    { price, photos, contacts }: { price: number | null; photos: number; contacts: number },
  ): OwnListing {
    const details = vehicleDetails(trucks[place]!.number)
    const isUnfinished = status === 'INCOMPLETE'
    // Place 1 with 23 contacts is dated 02-04-2025 and has 40 + 23 * 9 = 247 views. The -1 values
    // stand for distance and length not yet filled in.
    return {
      order_id: ++this.#orders,
      order_status: status,
      created_at: `0${1 + place}-0${3 + (place % 2)}-2025`,
      view_count: status === 'APPROVE' ? 40 + contacts * 9 : null,
      contacts,
      request: {
        ...details,
        price,
        vehicle_km: isUnfinished ? '-1' : '185000',
        vehicle_length: isUnfinished ? -1 : 22,
        vehicle_image_keys: ['side', 'front', 'back', 'meter'].slice(0, photos),
        vehicle_video_keys: [],
        user_info: { ...details.user_info, city: isUnfinished ? '' : 'Gurugram', state: 'Haryana' },
        order_status: status,
      },
    }
  }
}

/**
 * A status of null counts as unfinished, just like a missing one.
 */
const statusOf = ({ order_status }: OwnListing['request']) => order_status ?? 'INCOMPLETE'

/**
 * Takes the date in UTC, so in the first hours of an Indian day it still gives the day before.
 */
function today(): string {
  const [year, month, day] = new Date().toISOString().slice(0, 10).split('-')
  return `${day}-${month}-${year}`
}

/** What the registration office knows of a truck. */
export function vehicleDetails(number: string) {
  // Flattens the catalogue into brand and model pairs, so each model has one place in the draw,
  // however many its brand has. Adding a model shifts which one a given number lands on.
  const choices = brands.flatMap(brand => brand.models.map(model => [brand, model] as const))
  const [brand, model]: readonly [Brand, Model] =
    choices[Math.floor(chance(number, 'model') * choices.length)]!
  // `model_year` is text, from 2012 up to 2023. City and state stay null for the seller to fill
  // in.
  return {
    brand: brand.name,
    brand_id: brand.id,
    model: model.name,
    model_id: model.id,
    gvw: model.gvw,
    axle: model.axle,
    vehicle_no: number,
    model_year: String(2012 + Math.floor(chance(number, 'year') * 12)),
    fuel_type: 'DIESEL',
    body_type: model.body,
    user_info: { name: 'Harpreet Singh', phone_no: '9876543210', city: null, state: null },
  }
}

/**
 * Place 0 leads to the pictures of order 5001, which `photo` then looks up among the trucks for
 * sale.
 */
export const samplePhoto = (place: number, view: string) =>
  contentAddress(`truck/${5001 + place}/${view}.svg`)
