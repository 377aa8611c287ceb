import { answerOf, RestError } from '../../core/rest/apiResult'
import type { CallOptions, Owner } from '../../core/rest/restClient'
import { filledDataOf } from './answers'
import { MarketplaceRepository } from './repositories'
import type { OrderRequest } from './sellerListings'

// Each answers what it is asked for, or throws. What outlives the module names its owner.

export const SellerListingUseCases = {
  fetchSellerOrders: async (options?: CallOptions) =>
    answerOf(await MarketplaceRepository.fetchSellerOrders(options)).data,

  searchOperatorVehicles: async (text: string, closed?: AbortSignal) =>
    filledDataOf(await MarketplaceRepository.searchOperatorVehicles(text, { signal: closed }))
      .vehicles,

  async deleteOrder(orderId: string): Promise<void> {
    const { success } = answerOf(await MarketplaceRepository.deleteOrder(orderId))
    if (success !== 'true') throw new RestError('status', 'The listing was not deleted')
  },
}

/** The calls that a listing is filled, saved and sent with. */
export const SellListingRemoteSource = {
  /** A refusal is an answer too: it tells why the truck can't be listed. */
  async lookUpVehicle(vehicleNumber: string, options: CallOptions) {
    const result = await MarketplaceRepository.lookUpVehicle(vehicleNumber, options)
    if (result.kind === 'ApiFailure') throw result.error
    return result.data
  },
  loadOrder: async (orderId: string, options: CallOptions) =>
    answerOf(await MarketplaceRepository.loadOrder(orderId, options)),
  createOrder: async (order: OrderRequest, options: CallOptions) =>
    answerOf(await MarketplaceRepository.createOrder(order, options)),
  updateOrder: async (order: OrderRequest, orderId: string, options: CallOptions) =>
    answerOf(await MarketplaceRepository.updateOrder(orderId, order, options)),
}

export const VehicleCatalogUseCases = {
  fetchBrands: async (closed?: AbortSignal) =>
    answerOf(await MarketplaceRepository.fetchBrands({ signal: closed })).data,
  fetchModels: async (brandId: number, closed?: AbortSignal) =>
    answerOf(await MarketplaceRepository.fetchModels(String(brandId), { signal: closed })).data,
  /** All lengths, bodies, fuels and brands that there are. */
  fetchVehicleSpecification: async (closed?: AbortSignal) =>
    answerOf(await MarketplaceRepository.fetchVehicleSpecification({ signal: closed })).data,
}

export const PlaceSearchUseCases = {
  /** Cities, each with its state: "Pune, Maharashtra". */
  async searchPlaces(text: string, closed?: AbortSignal): Promise<string[]> {
    const places = filledDataOf(await MarketplaceRepository.searchPlaces(text, { signal: closed }))
    return places
      .filter(({ id }) => id !== null)
      .map(({ name, stateName }) => [name, stateName].filter(Boolean).join(', '))
  },

  /** The city and state of a position. */
  async reverseLookup(lat: number, lng: number, closed?: AbortSignal): Promise<string> {
    const call = MarketplaceRepository.fetchPlaceLocation(String(lat), String(lng), {
      signal: closed,
    })
    const { city, state } = answerOf(await call)
    return `${city ? `${city}, ` : ''}${state ?? ''}`
  },
}

export const SellerReviewsUseCase = {
  call: async (closed?: AbortSignal) =>
    answerOf(await MarketplaceRepository.fetchSellerReviews({ signal: closed })).data.reviews,
}

export const ListingDocumentUseCase = {
  call: async (vehicleNumber: string, closed?: AbortSignal) =>
    answerOf(await MarketplaceRepository.fetchListingDocuments(vehicleNumber, { signal: closed })),
}

/** A page of the buyers who contacted the seller, for a paged list. */
export const EngagementPageUseCase = { call: MarketplaceRepository.fetchVehicleEngagement }

export const PresignedUrlUseCase = {
  call: async (objectKey: string, owner: Owner) =>
    answerOf(await MarketplaceRepository.fetchPresignedUrl(objectKey, { owner })).data,
}
