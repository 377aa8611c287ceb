import { RestError } from '../../core/rest/apiResult'
import type { Session } from '../../core/rest/restClient'
import { answerTo, dataIn } from './answers'
import { MarketplaceRepository } from './repositories'
import type { OrderRequest } from './sellerListings'

// Each answers what it is asked for, or throws. What outlives the module brings the session of its owner.

export const SellerListingUseCases = {
  fetchSellerOrders: async (closed?: AbortSignal, session?: Session) =>
    (await answerTo(MarketplaceRepository.fetchSellerOrders(closed, session))).data,

  searchOperatorVehicles: async (text: string, closed?: AbortSignal) =>
    (await dataIn(MarketplaceRepository.searchOperatorVehicles(text, closed))).vehicles,

  async deleteOrder(orderId: string): Promise<void> {
    const { success } = await answerTo(MarketplaceRepository.deleteOrder(orderId))
    if (success !== 'true') throw new RestError('status', 'The listing was not deleted')
  },
}

/** The calls that a listing is filled, saved and sent with. */
export const SellListingRemoteSource = {
  lookUpVehicle: (vehicleNumber: string, closed?: AbortSignal) =>
    answerTo(MarketplaceRepository.lookUpVehicle(vehicleNumber, closed)),
  loadOrder: (orderId: string, closed?: AbortSignal, session?: Session) =>
    answerTo(MarketplaceRepository.loadOrder(orderId, closed, session)),
  createOrder: (order: OrderRequest, session: Session) =>
    answerTo(MarketplaceRepository.createOrder(order, undefined, session)),
  updateOrder: (order: OrderRequest, orderId: string, session: Session) =>
    answerTo(MarketplaceRepository.updateOrder(orderId, order, undefined, session)),
}

export const VehicleCatalogUseCases = {
  fetchBrands: async (closed?: AbortSignal) =>
    (await answerTo(MarketplaceRepository.fetchBrands(closed))).data,
  fetchModels: async (brandId: number, closed?: AbortSignal) =>
    (await answerTo(MarketplaceRepository.fetchModels(String(brandId), closed))).data,
  /** All lengths, bodies, fuels and brands that there are. */
  fetchVehicleSpecification: async (closed?: AbortSignal) =>
    (await answerTo(MarketplaceRepository.fetchVehicleSpecification(closed))).data,
}

export const PlaceSearchUseCases = {
  /** Cities, each with its state: "Pune, Maharashtra". */
  async searchPlaces(text: string, closed?: AbortSignal): Promise<string[]> {
    const places = await dataIn(MarketplaceRepository.searchPlaces(text, closed))
    return places
      .filter(({ id }) => id !== null)
      .map(({ name, stateName }) => [name, stateName].filter(Boolean).join(', '))
  },

  /** The city and state of a position. */
  async reverseLookup(lat: number, lng: number, closed?: AbortSignal): Promise<string> {
    const call = MarketplaceRepository.fetchPlaceLocation(String(lat), String(lng), closed)
    const { city, state } = await answerTo(call)
    return `${city ? `${city}, ` : ''}${state ?? ''}`
  },
}

export const SellerReviewsUseCase = {
  call: async (closed?: AbortSignal) =>
    (await answerTo(MarketplaceRepository.fetchSellerReviews(closed))).data.reviews,
}

export const ListingDocumentUseCase = {
  call: (vehicleNumber: string, closed?: AbortSignal) =>
    answerTo(MarketplaceRepository.fetchListingDocuments(vehicleNumber, closed)),
}

/** A page of the buyers who contacted the seller, for a paged list. */
export const EngagementPageUseCase = { call: MarketplaceRepository.fetchVehicleEngagement }

export const PresignedUrlUseCase = {
  call: async (objectKey: string, session: Session) =>
    (await answerTo(MarketplaceRepository.fetchPresignedUrl(objectKey, undefined, session))).data,
}
