/*
 * Describes the seller's requests, along with the ones that buying and selling both need, such as
 * the wishlist and a truck's papers. Values that become part of an address go through the `path`
 * tag, which escapes them, so "12/3" stays one segment as "12%2F3". Orders are written through
 * `OrderRequest`, and answers are read through the schema named beside each address. The use cases
 * on top decide what counts as a failure beyond that.
 */
import * as z from 'zod/mini'
import { bare, del, envelope, get, listData, path, post, put } from '../../core/rest/endpoints'
import { list, text, write } from '../../core/rest/kinds'
import { PAGE_SIZE } from '../../widgets/pagingController'
import { VehicleSpecEnvelope } from './filters'
import { ListingDocuments, listingPage } from './listings'
import { VideoMediaConfigResponse } from './mediaConfig'
import { MarketplaceNavigationData } from './navigation'
import { PlaceAddress, PlaceSearchResult, VehicleBrand, VehicleModel } from './sellerForm'
import {
  OperatorVehicles,
  OrderRequest,
  OrderSaveAnswer,
  SellerListing,
  SellerOrderPage,
  SellerReviewsAnswer,
  VehicleEngagement,
  VehicleLookup,
} from './sellerListings'

/** These texts are the service's own, whatever the owner's language. */
export const inHindi = { lang: 'hi' }

/** The calls of the seller, and those that both sides need. */
export const MarketplaceApiClient = {
  fetchNavigationData: () =>
    get('/rest/haulvek/buy-sell/navigation/data', bare(MarketplaceNavigationData)),
  fetchMediaConfig: () =>
    get('/rest/haulvek/buy-sell/media-config', bare(VideoMediaConfigResponse)),
  fetchVehicleSpecification: () =>
    get('/rest/haulvek/buy-sell/vehicle/specification', bare(VehicleSpecEnvelope)),
  fetchListingDocuments: (vehicleNumber: string) =>
    get(path`/rest/haulvek/buy-sell/document/${vehicleNumber}`, bare(ListingDocuments)),
  // The page number is used twice: as the offset in the query and in `listingPage`, where only
  // page 0 fails if it holds several trucks and none can be read.
  fetchWishlist: (page: number) =>
    get('/rest/haulvek/buy-sell/order/wishlist/user', bare(listingPage(page)), {
      query: {
        'filter-status': 'APPROVE',
        'format_response-batch-count': PAGE_SIZE,
        'format_response-batch-offset': page,
      },
    }),

  // The same address as the buyer's listing; `seller: true` asks for the owner's own trucks. They
  // are read with a schema of their own, and no page is sent.
  fetchSellerOrders: () =>
    get('/rest/haulvek/buy-sell/order/listing', bare(SellerOrderPage), { query: { seller: true } }),
  // An answer without `success` still gets through the schema. `SellerListingUseCases.deleteOrder`
  // is what turns it into an error, so call that rather than this.
  deleteOrder: (orderId: string) =>
    del(path`/rest/haulvek/buy-sell/order/${orderId}`, bare(z.object({ success: text }))),
  fetchVehicleEngagement: (orderId: string, page: number) =>
    get(
      path`/rest/haulvek/buy-sell/vehicle-user-engagement/${orderId}`,
      envelope(VehicleEngagement),
      { query: { pageNo: page, pageSize: PAGE_SIZE } },
    ),
  fetchSellerReviews: () => get('/rest/haulvek/buy-sell/reviews', bare(SellerReviewsAnswer)),

  searchOperatorVehicles: (text: string) =>
    get('/rest/haulvek/buy-sell/operator/vehicles', envelope(OperatorVehicles), {
      query: { vehicleSearch: text },
    }),
  // Read with `VehicleLookup` itself, without `bare` or `envelope`, because an answer with
  // `success: false` can still be a result: one with an `errorCode` and a message explains why the
  // truck can't be listed.
  lookUpVehicle: (vehicleNumber: string) =>
    get(path`/rest/haulvek/buy-sell/vehicle-info/${vehicleNumber}`, VehicleLookup, {
      headers: inHindi,
      accepts: [200],
    }),
  createOrder: (order: OrderRequest) =>
    post('/rest/haulvek/buy-sell/order/', bare(OrderSaveAnswer), {
      body: write(OrderRequest, order),
    }),
  // Expects the whole order, as `createOrder` does. `write` sends an unset field as null instead
  // of leaving it out, so an order made of only the changed fields would carry nulls for the
  // others.
  updateOrder: (orderId: string, order: OrderRequest) =>
    put(path`/rest/haulvek/buy-sell/order/${orderId}`, bare(OrderSaveAnswer), {
      body: write(OrderRequest, order),
    }),
  loadOrder: (orderId: string) =>
    get(path`/rest/haulvek/buy-sell/order/${orderId}`, bare(SellerListing)),
  fetchBrands: () =>
    get('/rest/haulvek/buy-sell/brands', bare(z.object({ data: list(VehicleBrand) }))),
  fetchModels: (brandId: string) =>
    get(
      path`/rest/haulvek/buy-sell/models/${brandId}`,
      bare(z.object({ data: list(VehicleModel) })),
    ),
  // A `data` that holds a map instead of a list ends up as no places, not as an error.
  searchPlaces: (key: string) =>
    get('/rest/haulvek/place/search', envelope(listData(PlaceSearchResult)), { query: { key } }),
  // City and state may each be missing from the answer, so callers have to cope with half an
  // address.
  fetchPlaceLocation: (lat: string, lng: string) =>
    get('/rest/haulvek/place/location', bare(PlaceAddress), { query: { lat, lng } }),
  /** Answers the photo's key. */
  uploadPhoto: (vehicleNumber: string, photo: FormData) =>
    post(path`/rest/haulvek/image/${vehicleNumber}/upload`, z.string(), {
      body: photo,
      accepts: [200],
    }),
  /** An address to put a file at: see `uploadFile`. */
  fetchPresignedUrl: (objectKey: string) =>
    get('/rest/haulvek/image/generate-put-presigned-url', bare(z.object({ data: z.string() })), {
      query: { object_key: objectKey },
      hasSecretAnswer: true,
    }),
}
