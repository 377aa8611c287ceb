import type { CardSelection } from '../../../core/enums'
import { lastTenDigits } from '../../../widgets/PhoneNumberField'
import type { OrderRequest, SellerListing, VehicleInfo } from '../../api/sellerListings'
import type { ContactDetails } from '../../widgets/ContactFields'

/** A truck for sale, as its form holds it. */
export type SellListingForm = {
  /** Known by its number; the seller can't change it. */
  truck: Omit<VehicleInfo, 'listing_status' | 'user_info'>
  vehicleKm: string | null
  /** Feet. */
  vehicleLength: number | null
  /** Rupees. */
  price: number | null
  /** Where the truck stands. */
  place: { city: string; state: string }
  /** Whom buyers call. */
  contact: ContactDetails
  imageKeys: string[]
  videoKeys: string[]
}

type Known = VehicleInfo | SellerListing

/** The form of a truck that was looked up, or of a listing that is loaded again. */
export function formOf(known: Known): SellListingForm {
  const listing = 'order_id' in known ? known : undefined
  const { vehicle_km = null, vehicle_length = null, price = null } = listing ?? {}
  const { name, phone_no, city, state } = known.user_info ?? {}
  return {
    truck: known,
    vehicleKm: vehicle_km === '-1' ? null : vehicle_km,
    vehicleLength: vehicle_length === -1 ? null : vehicle_length,
    price,
    place: { city: city ?? '', state: state ?? '' },
    contact: { name: named(name), phone: lastTenDigits(named(phone_no)) },
    imageKeys: listing?.photoKeys.flatMap(key => key ?? []) ?? [],
    videoKeys: listing?.video?.key ? [listing.video.key] : [],
  }
}

/** Some listings were saved with the word "null" for nothing. */
const named = (text: string | null | undefined) => (text === 'null' ? '' : (text ?? ''))

/** The steps whose values it holds. */
export function filledSteps(form: SellListingForm): CardSelection[] {
  const steps: [CardSelection, isFilled: boolean][] = [
    ['kmSelected', !!form.vehicleKm],
    ['lengthSelected', form.vehicleLength !== null],
    ['locationSelected', form.place.city !== ''],
    ['priceSelected', form.price !== null],
    ['imagesSelected', form.imageKeys.length > 0],
    ['truckSpecsSelected', isReachable(form.contact)],
  ]
  return steps.filter(([, isFilled]) => isFilled).map(([step]) => step)
}

/** Whether buyers can call the seller. */
export const isReachable = ({ name, phone }: ContactDetails) => name !== '' && phone.length === 10

/** "Pune, Maharashtra" names a city; a place without a comma is a state. */
export function placeOf(text: string): SellListingForm['place'] {
  const [first = '', second] = text.split(',')
  return second === undefined
    ? { city: '', state: first.trim() }
    : { city: first, state: second.trim() }
}

/** Whether a listing shows all that the seller changed from one form to a later one. */
export function holdsChanges(
  listing: SellerListing,
  earlier: SellListingForm,
  later: SellListingForm,
): boolean {
  const shown = formOf(listing)
  const fields = Object.keys(later) as (keyof SellListingForm)[]
  return fields
    .filter(field => later[field] !== earlier[field])
    .every(field => JSON.stringify(shown[field]) === JSON.stringify(later[field]))
}

export const orderRequestOf = (
  { truck, contact, place, ...form }: SellListingForm,
  order_status: string | null,
): OrderRequest => ({
  ...truck,
  brand_id: String(truck.brand_id),
  model_id: String(truck.model_id),
  vehicle_length: form.vehicleLength ?? -1,
  price: form.price,
  vehicle_km: form.vehicleKm ?? '-1',
  vehicle_image_keys: form.imageKeys,
  user_info: { name: contact.name, phone_no: contact.phone, ...place },
  order_status,
  vehicle_video_keys: form.videoKeys,
})
