import type { FormErrorStatus } from '../../../core/enums'
import { RestError } from '../../../core/rest/apiResult'
import type { CallOptions } from '../../../core/rest/restClient'
import { CallFailure, loads } from '../../../toolkit/requestHolder'
import { failureText } from '../../../widgets/LoadView'
import type { SellerListing, VehicleInfo } from '../../api/sellerListings'
import { SellListingRemoteSource } from '../../api/sellerUseCases'

/** A truck that can't be listed. */
class ListingRefusal extends CallFailure {
  constructor(
    message: string,
    readonly status: FormErrorStatus | undefined,
  ) {
    super(message)
  }
}

const statuses: Record<string, FormErrorStatus> = {
  430: 'noDataFound',
  431: 'otherVehicleListed',
  432: 'wrongFormat',
  433: 'vehicleListed',
  500: 'someOtherError',
}

/** A truck by its number, if the owner may list it. */
export class VehicleLookUp extends loads('Listing', lookUpVehicle) {}

async function lookUpVehicle(vehicleNumber: string, closed: AbortSignal): Promise<VehicleInfo> {
  if (!vehicleNumber) throw new ListingRefusal('Please enter a vehicle number', 'wrongFormat')
  const answer = await SellListingRemoteSource.lookUpVehicle(vehicleNumber, { signal: closed })
  if (typeof answer.errorCode === 'string')
    throw new ListingRefusal(answer.message, statuses[answer.errorCode])
  if (answer.listing_status)
    throw new ListingRefusal('You have already listed this vehicle.', 'vehicleListed')
  return known(answer)
}

/** Why a look-up failed, and what to tell the seller. */
export const lookUpFailure = (error: unknown) =>
  error instanceof ListingRefusal
    ? { status: error.status, message: error.message }
    : { status: 'someOtherError' as const, message: failureText(error) }

export type LookUpFailure = ReturnType<typeof lookUpFailure>

/** One of the owner's listings by its order id, with all that its form needs. */
export class StoredListing extends loads('Listing', (orderId: string, closed) =>
  loadListing(orderId, { signal: closed }),
) {}

export async function loadListing(orderId: string, options: CallOptions): Promise<SellerListing> {
  return known(await SellListingRemoteSource.loadOrder(orderId, options))
}

/** Some refusals read as a truck of which nothing is known. */
function known<Truck extends VehicleInfo | SellerListing>(truck: Truck): Truck {
  if (!truck.vehicle_no) throw new RestError('status', 'The service names no truck')
  return truck
}
