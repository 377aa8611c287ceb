import { dataOrNull } from '../../core/rest/apiResult'
import type { LatLng } from '../../platform/map/mapObjects'
import { showSnackBar } from '../../widgets/snackBar'
import type { AreaSearchResult } from '../api/escalations'
import type { PlaceAddress } from '../api/placeSearch'
import { ReverseGeocodeUseCase } from '../api/useCases'

/** What choosing a place needs of the booking that it is for, a state holder. */
export type VisitBooking = {
  /** While its kind is 'BookingLoading', `shownAreas` are being looked up. */
  readonly state: { kind: string; areas?: { status: string; failure?: unknown } }
  readonly shownAreas: readonly AreaSearchResult[]
  add(event: { kind: 'SearchAreas' | 'BookingAddressResolved'; text: string }): void
  subscribe(listener: () => void): () => void
}

/** Ends with the owner's next choice: only the newest may write. */
let latestChoice = new AbortController()

export function chooseAddress(booking: VisitBooking, text: string): void {
  latestChoice.abort()
  booking.add({ kind: 'BookingAddressResolved', text })
}

/** Chooses the address of a position, once the service has found it. */
export async function resolveAddress(booking: VisitBooking, { lat, lng }: LatLng): Promise<void> {
  latestChoice.abort()
  const { signal } = (latestChoice = new AbortController())
  try {
    const places = dataOrNull(
      await ReverseGeocodeUseCase.call({ lat, long: lng }, { signal }),
    )?.list
    const address = places?.[0] ? addressText(places[0]) : ''
    if (address.trim()) chooseAddress(booking, address)
    else showSnackBar('Unable to fetch location')
  } catch (error) {
    if (signal.aborted) return
    showSnackBar('Unable to fetch location')
    throw error
  }
}

function addressText({ streetAddress, locality, district, pincode }: PlaceAddress): string {
  const parts = [streetAddress, locality, district].map(part => (part ? `${part},` : ''))
  return [...parts, pincode ?? ''].join(' ')
}
