/*
 * Answers a buyer's requests: listings and their filters, saved trucks, preferences, papers and
 * search suggestions. The trucks and the catalogue are shared data that these routes only read,
 * while what a buyer changes lives in the Buyer that c.env.of hands out. Lists of trucks pass
 * through pageOf, which cuts out one page and marks the saved ones. Request bodies are parsed
 * before anything is stored, except for the search history, which is kept as it comes.
 */
import { type Context, Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import { chance } from '../services/chance'
import { refuse, type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { bodyTypes, brands, cities, fuels, lengths } from './catalogue'
import { counts, find, sorted } from './filters'
import { contentAddress } from './pictures'
import { type TruckForSale, trucksForSale } from './trucksForSale'

/** What a buyer did. */
class Buyer {
  /** The latest first. */
  saved: string[] = ['5007', '5003']
  /**
   * Stays null until the buyer first sends some, and the GET route then answers null.
   */
  preferences: unknown = null
  searches: unknown[] = []
}

/** What the marketplace answers to a buyer. */
export const buying = new Hono<ServiceEnv>()

buying.get('/rest/haulvek/buy-sell/order/listing', (c, next) => {
  // A request that names a seller is not for buyers; next leaves it to a later handler of the same
  // path.
  if (c.req.query('seller')) return next()
  const query = queryOf(c)
  return c.json(pageOf(c, sorted(find(query), query)))
})

buying.get('/rest/haulvek/buy-sell/order/wishlist/user', c => {
  const { saved } = c.env.of(Buyer)
  // Keeps the order of the saved ids, so the latest comes first. One id without a listing would
  // turn the whole answer into a 404.
  return c.json(pageOf(c, saved.map(truckOf)))
})

buying.get('/rest/haulvek/buy-sell/wishlist/count', c =>
  c.json({ count: String(c.env.of(Buyer).saved.length), success: 'true' }),
)

buying.post('/rest/haulvek/buy-sell/order/wishlist/create', c => {
  const { order_id: id, is_delete } = wish.parse(c.req.query())
  const buyer = c.env.of(Buyer)
  // Called only for its 404, so that an unknown id never gets into the saved list.
  truckOf(id)
  // The id is taken out in either case, so saving twice makes no duplicate but moves the truck to
  // the front: saving 5003 turns 5007, 5003 into 5003, 5007.
  const others = buyer.saved.filter(other => other !== id)
  buyer.saved = is_delete === 'true' ? others : [id, ...others]
  return succeed(c, null)
})
/**
 * Query values are text, and the text 'false' is truthy, so is_delete is compared with 'true'
 * instead of being turned into a boolean.
 */
const wish = z.object({ order_id: z.string(), is_delete: z.enum(['true', 'false']) })

buying.get('/rest/haulvek/buy-sell/filter-count/:kind', c => {
  const kind = c.req.param('kind')
  // Looks at own keys only; otherwise a kind such as toString would find an inherited function and
  // call it.
  if (!Object.hasOwn(counts, kind)) throw new HTTPException(404, { message: 'No such filter' })
  return succeed(c, { [kind]: counts[kind]!(queryOf(c)) })
})

buying.get('/rest/haulvek/buy-sell/filters/data', c =>
  c.json({
    rto_code: cities.map(({ rto }) => rto),
    city_list: cities.map(({ name }) => name),
    city_data: cities.map(({ name }, i) => ({
      city_id: i + 1,
      city_name: name,
      count: trucksForSale.filter(({ city }) => city === name).length,
    })),
    district_list: null,
  }),
)

buying.get('/rest/haulvek/buy-sell/vehicle/specification', c =>
  succeed(c, {
    range: ['0 - 5 लाख', '5 - 10 लाख'],
    len: lengths,
    'body-types': bodyTypes.map(({ key, text }) => ({
      key,
      text,
      logoUrl: contentAddress(`body/${key}.svg`),
    })),
    'fuel-types': fuels.map(fuel => ({ ...fuel, logoUrl: null })),
    'vehicle-brands': brands.map(({ id, name }) => ({
      key: String(id),
      text: name,
      logoUrl: contentAddress(`brand/${id}.svg`),
    })),
  }),
)

const nav = (name: string, defaultLabel: string) => ({
  id: null,
  name,
  defaultLabel,
  activeIcon: contentAddress(`nav/${name}/active.svg`),
  inactiveIcon: contentAddress(`nav/${name}/inactive.svg`),
})

buying.get('/rest/haulvek/buy-sell/navigation/data', c =>
  c.json({
    bottom_nav: [nav('BUY', 'खरीदें'), nav('SELL', 'बेचें'), nav('SAVED', 'सेव्ड'), nav('HELP', 'सहायता')],
    filter_nav: [
      { name: 'BRAND_MODEL_F', defaultLabel: 'ब्रांड' },
      { name: 'BODY_F', defaultLabel: 'बॉडी' },
      { name: 'PRICE_RANGE_F', defaultLabel: 'कीमत' },
      { name: 'FUEL_F', defaultLabel: 'ईंधन' },
      { name: 'GVW_F', defaultLabel: 'GVW' },
      { name: 'VEHICLE_LENGTH_F', defaultLabel: 'लम्बाई' },
    ],
  }),
)

buying.get('/rest/haulvek/buy-sell/buyer-preferences', c => succeed(c, c.env.of(Buyer).preferences))
buying.post('/rest/haulvek/buy-sell/buyer-preferences', async c => {
  // The body is parsed before the assignment, so one that fails leaves the earlier preferences in
  // place.
  c.env.of(Buyer).preferences = preferences.parse(await c.req.json())
  return succeed(c, null)
})
/**
 * Strict, so an unknown key is an error. The limits may be null but not left out.
 */
const preferences = z.strictObject({
  'filter-max-price': z.string().nullable(),
  'filter-min-price': z.string().nullable(),
  'filter-max-gvw': z.string().nullable(),
  'filter-min-gvw': z.string().nullable(),
  'filter-body_types': z.array(z.string()),
  'filter-brand-model': z.array(
    z.strictObject({ 'brand-id': z.string(), 'model-groups': z.array(z.string()) }),
  ),
  'filters-fuels': z.array(z.string()),
  'filter-length': z.array(z.string()),
})

buying.post('/rest/haulvek/buy-sell/vehicle/v1/increase-view', async c => {
  // Only the form of the event is checked; nothing is counted or kept.
  viewed.parse(await c.req.json())
  return succeed(c, null)
})
const viewed = z.object({
  ids: z.array(z.int()),
  event_type: z.enum(['call_btn', 'whatsapp_btn', 'paper_btn', 'img_click', 'card_view']),
})

buying.post('/rest/haulvek/buy-sell/user/help', async c => {
  const { phone_no } = helpCall.parse(await c.req.json())
  // Ten digits beginning with 6 to 9, without a country code: 9811045672 passes, +919811045672
  // does not.
  if (!/^[6-9]\d{9}$/.test(phone_no)) return refuse(c, 'This is not a mobile number')
  return c.json({ success: 'true' })
})
const helpCall = z.object({ name: z.string(), phone_no: z.string() })

buying.get('/rest/haulvek/buy-sell/document/:number', c => {
  const number = c.req.param('number')
  // A number that is not for sale gets one expired paper.
  const expired = trucksForSale.find(truck => truck.number === number)?.expired ?? 1
  // The first papers of the list are the expired ones: with expired at 2, Fitness and Insurance
  // date from 2024 and RoadTax runs to 2027. The months are 03 to 05 and the days 10 to 27, so the
  // pieces always join to a valid date.
  const papers = ['Fitness', 'Insurance', 'RoadTax'].map((doc_type, i) => ({
    doc_type,
    title_text: null,
    status: i < expired ? 'EXPIRED' : 'UP_TO_DATE',
    expiry_date: `${i < expired ? 2024 : 2027}-0${3 + i}-${10 + Math.floor(chance(number, i) * 18)}`,
  }))
  const national = chance(number, 'national') < 0.5
  return c.json({ documents: papers, national_permit: national, state_permit: !national })
})

// Takes turns between a brand with its first model and a brand alone, whose empty models list
// stands for no particular model.
buying.get('/rest/haulvek/search/listing/trending', c =>
  succeed(
    c,
    brands.slice(0, 5).map(({ id, name, models }, i) => ({
      ss: i % 2 ? name : `${name} ${models[0]!.name}`,
      fq: { brand: id, models: i % 2 ? [] : [models[0]!.group] },
    })),
  ),
)

buying.get('/rest/haulvek/search/listing/type-ahead-suggestions', c => {
  const text = (c.req.query('search_key') ?? '').trim().toLowerCase()
  const suggestions = brands.flatMap(({ id, name, models }) => [
    { as: name, fq: { brand: id, models: [] } },
    ...models.map(model => ({
      as: `${name} ${model.name}`,
      fq: { brand: id, models: [model.group] },
    })),
  ])
  // An empty text is contained in every suggestion, so a request without a search key gets the
  // first twelve.
  return succeed(c, suggestions.filter(({ as }) => as.toLowerCase().includes(text)).slice(0, 12))
})

buying.put('/rest/haulvek/search/listing/history', async c => {
  c.env.of(Buyer).searches.push(await c.req.json())
  return succeed(c, 'Saved')
})

const queryOf = (c: Context) => new URL(c.req.url).searchParams

/**
 * Listings hold the id as a number, while requests and the saved list hold text, so the two are
 * compared as text.
 */
function truckOf(orderId: string): TruckForSale {
  const truck = trucksForSale.find(truck => String(truck.orderId) === orderId)
  if (!truck) throw new HTTPException(404, { message: 'Listing not found' })
  return truck
}

/**
 * Pages count from 0: page 1 with a size of 10 gives the trucks at 10 to 19, and a page past the
 * end gives an empty list. The count is that of all the trucks passed in, not of the page.
 */
function pageOf(c: Context<ServiceEnv>, trucks: TruckForSale[]) {
  const { page, size } = batch.parse({
    page: c.req.query('format_response-batch-offset'),
    size: c.req.query('format_response-batch-count'),
  })
  const { saved } = c.env.of(Buyer)
  return {
    count: trucks.length,
    show_line_breaker_count: 4,
    data: trucks
      .slice(page * size, (page + 1) * size)
      .map(truck => ({ ...listingOf(truck), is_wish: saved.includes(String(truck.orderId)) })),
    banners_List: [0, 1, 2].map(i => contentAddress(`banner/${i}.svg`)),
  }
}
/**
 * The page may be left out, but the size has no default here.
 */
const batch = z.object({ page: wholeNumber.min(0).default(0), size: wholeNumber.min(1) })

/**
 * Holds what is the same for every buyer; pageOf adds is_wish. The count of expired papers is the
 * one that the document route uses, so a listing and its papers agree.
 */
function listingOf(truck: TruckForSale) {
  const { orderId, brand, model, photos, hasVideo } = truck
  const photoOf = (view: string) => contentAddress(`truck/${orderId}/${view}.svg`)
  const video = {
    url: contentAddress(`truck/${orderId}.mp4`),
    stream_url: contentAddress(`truck/${orderId}.mp4`),
    thumbnail: photoOf('side'),
    key: `buy_sell_${truck.number}/truck.mp4`,
  }
  return {
    brand: brand.name,
    model: model.name,
    gvw: model.gvw,
    axle: model.axle,
    price: truck.price,
    vehicle_no: truck.number,
    order_id: String(orderId),
    order_status: 'APPROVE',
    order_note_text: '',
    model_year: String(truck.year),
    fuel_type: truck.fuel,
    vehicle_length: model.length,
    body_type: model.body,
    user_info: {
      name: truck.seller,
      state: truck.state,
      city: truck.town,
      phone_no: truck.phone,
    },
    vehicle_km: String(truck.km),
    vehicle_image_url_map: Object.fromEntries(photos.map(view => [view, photoOf(view)])),
    complete_document: truck.expired === 0,
    incomplete_document_count: truck.expired,
    videos: hasVideo ? [video] : [],
  }
}
