/*
 * Checks how the marketplace reads, sends and refuses data, with `fetch` replaced so that no
 * request leaves the test. Some tests pass plain objects through the schemas with `read` and
 * `write`; the others register the services against a made-up address and go through the use
 * cases. Those change a local `answer` between calls, which works because the replaced `fetch`
 * looks it up anew for each request. The globals are replaced again by each test that needs them
 * and aren't restored here.
 */
import { expect, test, vi } from 'vitest'
import { read, write } from '../../core/rest/kinds'
import { ListingCard, listingPage } from './listings'
import { sizeText, VideoMediaConfig } from './mediaConfig'
import { registerMarketplaceServices } from './repositories'
import { OrderRequest, SellerListing, SellerOrder } from './sellerListings'
import {
  ListingDocumentUseCase,
  PlaceSearchUseCases,
  SellerListingUseCases,
  SellListingRemoteSource,
} from './sellerUseCases'
import { WishlistUseCases } from './wishlistUseCases'

/**
 * `answer` is a function so that a test can reassign its variable between calls. Each request gets
 * a new `Response`, since a body can be read only once. The returned mock keeps the requests for
 * later checks.
 */
function serve(answer: () => unknown) {
  const service = vi.fn(async (_: Request) => Response.json(answer()))
  vi.stubGlobal('fetch', service)
  registerMarketplaceServices({ baseUrl: 'https://market.example', headers: {} })
  return service
}

/**
 * Has every field that `ListingCard` insists on and leaves out `is_wish` and `videos`, which have
 * fallbacks. Tests spread it and spoil one field at a time, so a failure points at that field.
 */
const listing = {
  brand: 'Airavat',
  model: 'LP 1109',
  gvw: 11250,
  axle: 2,
  price: 450000.5,
  vehicle_no: 'HR55AK4821',
  order_id: '77',
  order_status: 'APPROVE',
  order_note_text: '',
  model_year: '2019',
  fuel_type: 'DIESEL',
  vehicle_length: 17,
  body_type: 'TRUCK',
  user_info: { name: 'Ramesh', state: 'Haryana', city: 'Gurugram', phone_no: '9000012345' },
  vehicle_km: '120000',
  vehicle_image_url_map: { front: 'https://a/1.jpg', back: 'https://a/2.jpg' },
  complete_document: true,
  incomplete_document_count: 0,
}

test('a listing reads as its buyer sees it, and only when it is whole', () => {
  expect(read(ListingCard, { ...listing, videos: 'none' })).toMatchObject({
    photos: ['https://a/1.jpg', 'https://a/2.jpg'],
    video: null,
    is_wish: false,
  })
  // The first video is the one shown, even though it has no `url`; its missing texts read as
  // empty.
  const videos = [{ stream_url: 'https://a/1.m3u8' }, { url: 'x' }]
  expect(read(ListingCard, { ...listing, videos }).video).toMatchObject({
    stream_url: 'https://a/1.m3u8',
    thumbnail: '',
  })
  // Numbers sent as text aren't converted: the read fails and names the field.
  expect(() => read(ListingCard, { ...listing, gvw: '11250' })).toThrow('gvw')
})

test('a listing with a gap hides no other, and its page stays full', () => {
  // `completeListings` reports each listing it skips through this global, so it has to be replaced
  // before a page with a gap is read.
  const reportError = vi.fn()
  vi.stubGlobal('reportError', reportError)
  const incomplete = { ...listing, vehicle_km: null }
  const pageWith = (...data: unknown[]) => read(listingPage(), { count: 30, data }).trucks
  const nine = Array.from({ length: 9 }, () => listing)
  // Fullness is judged by what arrived, not by what can be shown: ten came and nine are readable,
  // yet more pages follow. If the nine counted, the list would stop here.
  expect(pageWith(incomplete, ...nine)).toMatchObject({ rows: { length: 9 }, isLast: false })
  expect(pageWith(incomplete, listing)).toMatchObject({ rows: { length: 1 }, isLast: true })
  expect(String(reportError.mock.calls[0])).toMatch(/77.*vehicle_km/)
  // One unreadable truck alone gives an empty last page. The error needs more than one, as in the
  // next check.
  expect(pageWith(incomplete)).toEqual({ rows: [], isLast: true })
  expect(() => pageWith(incomplete, incomplete)).toThrow('None')
  // The same two trucks on page 1 don't throw; they end the list, and the pages already shown
  // stay.
  const later = read(listingPage(1), { count: 30, data: [incomplete, incomplete] })
  expect(later.trucks).toEqual({ rows: [], isLast: true })
})

test('only a refusal keeps a truck from being saved', async () => {
  let answer = new Response('<html>')
  vi.stubGlobal('fetch', async () => answer)
  registerMarketplaceServices({ baseUrl: 'https://market.example', headers: {} })
  // The body isn't JSON, but the status is 200, so the truck counts as saved.
  await WishlistUseCases.setSaved('77', false)
  answer = Response.json({ success: false, message: 'Sold' })
  await expect(WishlistUseCases.setSaved('77', false)).rejects.toThrow('Sold')
  // The same body with status 502 does fail, so here the status decides and not the text.
  answer = new Response('<html>', { status: 502 })
  await expect(WishlistUseCases.setSaved('77', false)).rejects.toThrow()
})

test('own listings have five places for photos', () => {
  // Seven photos, "a" to "g", of which the first five fit.
  const map = Object.fromEntries([...'abcdefg'].map(key => [key, `https://a/${key}`]))
  expect(read(SellerOrder, { vehicle_image_url_map: map }).photos).toHaveLength(5)
  // Empty places are filled with null, and `photoKeys` and `photos` stay in step, so one index
  // means the same photo in both.
  const listing = read(SellerListing, { vehicle_image_url_map: { a: 'https://a/a' }, videos: [] })
  expect(listing).toMatchObject({
    photoKeys: ['a', null, null, null, null],
    photos: ['https://a/a', null, null, null, null],
    video: null,
  })
  // A null count becomes 0, and an event that is missing altogether becomes a whole one with count
  // 0.
  expect(read(SellerOrder, { call_btn_event: { count: null } })).toMatchObject({
    call_btn_event: { count: 0 },
    paper_btn_event: { count: 0, negative: null },
  })
})

// Reading just two keys supplies the empty values of the others. The brand id is the text "null",
// which must stay in quotes and not turn into a real null.
test('a listing is sent with all its keys in order', () => {
  const order = {
    ...read(OrderRequest, { brand_id: 'null', model_id: '102' }),
    price: 250000,
    vehicle_image_keys: ['k1', 'k3'],
    user_info: { name: 'Ramesh', phone_no: null, city: 'Pune', state: null },
  }
  // Compared as text, because parsing would hide what matters: the order of the keys, the nulls
  // that are sent, and the price 250000 written as 250000.0.
  expect(write(OrderRequest, order)).toBe(
    '{"brand_id":"null","model_id":"102","gvw":null,"axle":null,"vehicle_no":null,"model_year":null,' +
      '"fuel_type":null,"body_type":null,"vehicle_length":null,"price":250000.0,"vehicle_km":null,' +
      '"vehicle_image_keys":["k1","k3"],' +
      '"user_info":{"name":"Ramesh","phone_no":null,"city":"Pune","state":null},' +
      '"order_status":null,"vehicle_video_keys":[]}',
  )
})

// The first answer has `success`, the second is empty and so no proof of a deletion, and the last
// is an outright refusal whose message reaches the caller.
test('calls name their truck or listing safely, and a refusal is no answer', async () => {
  let answer: unknown = { success: 'true' }
  const service = serve(() => answer)
  await SellerListingUseCases.deleteOrder('12/3')
  answer = {}
  await expect(SellerListingUseCases.deleteOrder('7')).rejects.toThrow('not deleted')
  await ListingDocumentUseCase.call('HR 55')
  answer = { success: false, message: 'Not today', data: null }
  await expect(ListingDocumentUseCase.call('HR55')).rejects.toThrow('Not today')
  // Only the part after "buy-sell/" is compared. The slash and the space arrive escaped, so
  // neither can change which address is called. The fourth call is left out.
  expect(service.mock.calls.slice(0, 3).map(([{ url }]) => url.split('buy-sell/')[1])).toEqual([
    'order/12%2F3',
    'order/7',
    'document/HR%2055',
  ])
})

test('a look-up tells of the truck, or why it can not be listed', async () => {
  let answer: unknown = { errorCode: null, brand: 'Vayu' }
  serve(() => answer)
  expect(await SellListingRemoteSource.lookUpVehicle('HR55', {})).toMatchObject({ brand: 'Vayu' })
  // A code together with a message is a result, although `success` is false.
  answer = { errorCode: '430', message: 'No such truck', success: false }
  expect(await SellListingRemoteSource.lookUpVehicle('HR55', {})).toMatchObject({
    errorCode: '430',
  })
  // Either half alone is an error: a code without a message, or a refusal without a code.
  for (const refusal of [{ errorCode: '430' }, { success: false, message: 'Not today' }]) {
    answer = refusal
    const asked = SellListingRemoteSource.lookUpVehicle('HR55', {})
    // The first refusal has no message, so `toThrow(undefined)` accepts whatever error comes; the
    // second has to say "Not today".
    await expect(asked).rejects.toThrow(refusal.message)
  }
})

test('places read as a city with its state', async () => {
  // The second place has neither an id nor a state and drops out of the result.
  const places = [{ id: 1, name: 'Pune', stateName: 'Maharashtra' }, { name: 'Nowhere' }]
  let answer: unknown = { data: places }
  serve(() => answer)
  expect(await PlaceSearchUseCases.searchPlaces('pu')).toEqual(['Pune, Maharashtra'])
  answer = { data: { some: 'map' } }
  expect(await PlaceSearchUseCases.searchPlaces('pu')).toEqual([])
  // The comma belongs to the city: a city without a state keeps it, a state without a city has
  // none.
  for (const [place, text] of [
    [{ city: 'Pune', state: 'Maharashtra' }, 'Pune, Maharashtra'],
    [{ city: 'Pune' }, 'Pune, '],
    [{ state: 'Goa' }, 'Goa'],
    [{}, ''],
  ]) {
    answer = place
    expect(await PlaceSearchUseCases.reverseLookup(18.5, 73.8)).toBe(text)
  }
})

test('the limit of a video in words', () => {
  const limit = (bytes?: number) =>
    sizeText(read(VideoMediaConfig, { max_size_bytes: bytes, allowed_resolutions: [] }))
  // Without a limit from the service 47 MB is shown. 1073741823 bytes is one short of 1024 MB and
  // is rounded down to 1023 MB, while 2147483648 is exactly 2 × 1024 MB and reads as 2 GB.
  expect([limit(), limit(1073741823), limit(2147483648)]).toEqual(['47 MB', '1023 MB', '2 GB'])
})
