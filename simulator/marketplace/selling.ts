/*
 * Serves the seller's half of the marketplace: listings, truck lookups, catalogue choices, buyers
 * who made contact, and uploads. The state lives in the session's `Seller`, which handlers get
 * through `c.env.of`. An upload stores a file under a key, the client then sends that key within a
 * listing, and `written` turns it back into an address. New and changed listings pass through the
 * `order` schema before `save`.
 */
import { type Context, Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import { refuse, type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { brands } from './catalogue'
import { type OwnListing, Seller, samplePhoto, vehicleDetails } from './ownTrucks'
import { contentAddress } from './pictures'
import { trucksForSale } from './trucksForSale'

/** What the marketplace answers to a seller. */
export const selling = new Hono<ServiceEnv>()

const ORDER = '/rest/haulvek/buy-sell/order'

selling.get(`${ORDER}/listing`, c => {
  const data = c.env
    .of(Seller)
    .listings.map(listing => ({ ...written(c, listing), ...seen(listing) }))
  return c.json({ count: data.length, data })
})

// The pattern admits digits only, so "listing" in the route above is not taken for an id.
selling.get(`${ORDER}/:id{\\d+}`, c => {
  const listing = listingOf(c)
  // `written` leaves both ids out, so they are added again here, as numbers whether they were
  // stored as numbers or text.
  const { brand_id, model_id, vehicle_video_keys } = listing.request
  // One address serves for download and for streaming, and the thumbnail is a fixed sample
  // picture.
  const videos = vehicle_video_keys.map((key: string) => {
    const url = fileAddress(c, key)
    return { key, url, stream_url: url, thumbnail: samplePhoto(0, 'side') }
  })
  return c.json({
    ...written(c, listing),
    brand_id: Number(brand_id),
    model_id: Number(model_id),
    videos,
  })
})

selling.post(`${ORDER}/`, async c => {
  // A body that breaks the schema throws here, before a listing is made or a number used up.
  const listing = c.env.of(Seller).save(order.parse(await c.req.json()))
  return c.json(saved(listing))
})

selling.put(`${ORDER}/:id{\\d+}`, async c => {
  const request = order.parse(await c.req.json())
  // `listingOf` is evaluated before `save` runs and throws on an unknown id. Passing undefined on
  // instead would make `save` create a new listing.
  return c.json(saved(c.env.of(Seller).save(request, listingOf(c))))
})

selling.delete(`${ORDER}/:id{\\d+}`, c => {
  const seller = c.env.of(Seller)
  // Looked up first, so deleting an unknown id gives a 404 and not a silent success.
  const gone = listingOf(c)
  seller.listings = seller.listings.filter(listing => listing !== gone)
  return c.json({ success: 'true' })
})

/**
 * Strict and complete: an unknown key is refused, and a nullable field may be null but must be
 * present. The ids have to come as text.
 */
const order = z.strictObject({
  brand_id: z.string(),
  model_id: z.string(),
  gvw: z.int().nullable(),
  axle: z.int().nullable(),
  vehicle_no: z.string(),
  model_year: z.string().nullable(),
  fuel_type: z.string().nullable(),
  body_type: z.string().nullable(),
  vehicle_length: z.int().nullable(),
  price: z.number().nullable(),
  vehicle_km: z.string().nullable(),
  vehicle_image_keys: z.array(z.string()),
  user_info: z
    .strictObject({
      name: z.string().nullable(),
      phone_no: z.string().nullable(),
      city: z.string().nullable(),
      state: z.string().nullable(),
    })
    .nullable(),
  order_status: z.string().nullable(),
  vehicle_video_keys: z.array(z.string()),
})

const saved = ({ order_id, order_status }: OwnListing) => ({
  order_id,
  order_status,
  order_note_text: '',
})

function listingOf(c: Context<ServiceEnv>): OwnListing {
  const listing = c.env
    .of(Seller)
    .listings.find(({ order_id }) => String(order_id) === c.req.param('id'))
  if (!listing) throw new HTTPException(404, { message: 'Listing not found' })
  return listing
}

/** A listing as the service writes it back. */
function written(c: Context<ServiceEnv>, listing: OwnListing) {
  // Takes out the ids and file keys, so that `request` holds just what goes back unchanged.
  const { brand_id, model_id, vehicle_image_keys, vehicle_video_keys, ...request } = listing.request
  // The stored ids decide the names. An id that matches nothing gives null, whatever name the
  // request carries.
  const brand = brands.find(({ id }) => id === Number(brand_id))
  const model = brand?.models.find(({ id }) => id === Number(model_id))
  // Uploaded keys lead to the stored file, others are read as the view of a sample: key "side" of
  // order 9002 has 9002 % 9 = 2 and shows truck/5003/side.svg.
  const photoOf = (key: string) =>
    c.env.of(Seller).files.has(key) ? fileAddress(c, key) : samplePhoto(listing.order_id % 9, key)
  // The request is spread first so that the fields after it win; the status comes from the
  // listing, where null has already become "INCOMPLETE".
  return {
    ...request,
    brand: brand?.name ?? null,
    model: model?.name ?? null,
    order_id: String(listing.order_id),
    order_status: listing.order_status,
    order_note_text: '',
    view_count: listing.view_count,
    vehicle_image_url_map: Object.fromEntries(
      vehicle_image_keys.map((key: string) => [key, photoOf(key)]),
    ),
    complete_document: false,
    created_at: listing.created_at,
  }
}

/** What buyers did with a listing, and what the service says to that. */
function seen({ contacts, request }: OwnListing) {
  // Splits the contacts into calls and messages that add up again: 23 gives 12 and 11.
  const calls = Math.ceil(contacts / 2)
  // More than two photos earn praise, fewer a request for more, so exactly one of the two texts is
  // set.
  const photos = request.vehicle_image_keys.length
  return {
    call_btn_event: { count: calls, positive: contacts > 5 ? 'बहुत अच्छा!' : null, negative: null },
    whatsapp_btn_event: { count: contacts - calls, positive: null, negative: null },
    paper_btn_event: {
      count: contacts * 2,
      positive: null,
      negative: contacts ? 'कागज़ पूरे करें' : null,
    },
    img_click_event: {
      count: contacts * 3,
      positive: photos > 2 ? 'फ़ोटो अच्छी हैं' : null,
      negative: photos > 2 ? null : 'और फ़ोटो डालें',
    },
    complete_document_count: 2,
    incomplete_document_count: 1,
  }
}

selling.get('/rest/haulvek/buy-sell/operator/vehicles', c => {
  // Matches any part of a number, in upper case. Without a search the whole fleet comes back.
  const text = (c.req.query('vehicleSearch') ?? '').toUpperCase()
  const vehicles = c.env.trucks.map(({ truck }) => truck.number)
  return succeed(c, { vehicles: vehicles.filter(number => number.includes(text)) })
})

selling.get('/rest/haulvek/buy-sell/vehicle-info/:number', c => {
  const number = c.req.param('number').toUpperCase()
  // Failures go out with status 200, so a client has to look at `success` and `errorCode`.
  const fail = (errorCode: string, message: string) =>
    c.json({ success: false, message, errorCode, serverTime: Date.now() })
  // Two letters, one or two digits, up to three letters, then four digits, as in HR55AB1234. The
  // checks go from form to other listings to the fleet, and the first that fails picks the code.
  if (!/^[A-Z]{2}\d{1,2}[A-Z]{0,3}\d{4}$/.test(number)) return fail('432', 'यह ट्रक नंबर सही नहीं है')
  if (trucksForSale.some(truck => truck.number === number))
    return fail('431', 'यह ट्रक किसी और ने लिस्ट किया है')
  if (!c.env.trucks.some(({ truck }) => truck.number === number))
    return fail('430', 'इस ट्रक की जानकारी नहीं मिली')
  // A listing in any state counts, unfinished ones too.
  const listed = c.env.of(Seller).listings.some(({ request }) => request.vehicle_no === number)
  return c.json({ listing_status: listed, ...vehicleDetails(number) })
})

selling.get('/rest/haulvek/buy-sell/brands', c =>
  c.json({
    data: brands.map(({ id, name }) => ({
      brand_id: id,
      brand_name: name,
      brand_logo_url: contentAddress(`brand/${id}.svg`),
    })),
  }),
)

selling.get('/rest/haulvek/buy-sell/models/:brand', c => {
  const brand = brands.find(({ id }) => String(id) === c.req.param('brand'))
  // An unknown brand gives an empty list; the assertions inside hold because the callback runs
  // only for a brand that was found.
  const data = (brand?.models ?? []).map(({ id, name }) => ({
    model_id: id,
    model_name: name,
    brand_id: brand!.id,
    brand_name: brand!.name,
  }))
  return c.json({ data })
})

selling.get('/rest/haulvek/buy-sell/vehicle-user-engagement/:id', c => {
  const { pageNo, pageSize } = page.parse(c.req.query())
  // Unlike `listingOf`, an unknown order is no error here: it has no contacts, a null number and
  // an empty page.
  const { contacts = 0, request } =
    c.env.of(Seller).listings.find(({ order_id }) => String(order_id) === c.req.param('id')) ?? {}
  // The first trucks for sale lend their sellers as buyers. If there are fewer trucks than
  // contacts, the pages end before `tcc` is reached.
  const buyers = trucksForSale.slice(0, contacts).map(({ seller, phone }) => ({
    code: '+91',
    name: seller,
    phone,
  }))
  // Pages count from 0: page 1 of size 10 holds the buyers at places 10 to 19.
  return succeed(c, {
    vn: request?.vehicle_no ?? null,
    tcc: contacts,
    udl: buyers.slice(pageNo * pageSize, (pageNo + 1) * pageSize),
  })
})
const page = z.object({ pageNo: wholeNumber.min(0), pageSize: wholeNumber.min(1) })

// Ratings alternate between 5 and 4, and only the reviews at places 0 and 3 have a picture.
selling.get('/rest/haulvek/buy-sell/reviews', c =>
  succeed(c, {
    reviews: trucksForSale.slice(0, 6).map(({ seller, brand, model }, i) => ({
      rating: 5 - (i % 2),
      experience: ['बहुत आसान', 'अच्छा दाम मिला', 'जल्दी बिक गया'][i % 3],
      review: 'दो हफ्ते में ट्रक बिक गया। खरीददार ने सीधे मुझे कॉल किया।',
      image: i % 3 ? '' : samplePhoto(i, 'front'),
      vhl_sold: `${brand.name} ${model.name}`,
      sold_by: seller,
    })),
  }),
)

selling.get('/rest/haulvek/buy-sell/media-config', c =>
  c.json({
    data: {
      video_config: {
        min_length_seconds: 1,
        max_length_seconds: 300,
        max_size_bytes: 50_000_000,
        allowed_resolutions: ['1280x720'],
        seller_enable: true,
        buyer_enable: true,
      },
    },
  }),
)

selling.get('/rest/haulvek/place/location', c => {
  // Refuses a latitude that is missing, no number or 0. Any other gives the same town.
  if (!Number(c.req.query('lat'))) return refuse(c, 'No such place')
  return c.json({ city: 'Gurugram', district: 'Gurugram', state: 'Haryana', country: 'India' })
})

selling.post('/rest/haulvek/image/:number/upload', async c => {
  const { image } = await c.req.parseBody()
  // A plain text field arrives as a string and not as a `File`, so both that and an empty file are
  // turned away.
  if (!(image instanceof File) || image.size === 0)
    throw new HTTPException(400, { message: 'No picture in "image"' })
  // The client gets this key back as bare text, to send in `vehicle_image_keys`. A second upload
  // with the same number and file name replaces the first.
  const key = `${c.req.param('number')}/${image.name}`
  c.env.of(Seller).files.set(key, { type: 'image/jpeg', content: await image.arrayBuffer() })
  return c.text(key)
})

selling.get('/rest/haulvek/image/generate-put-presigned-url', c => {
  const key = c.req.query('object_key')
  if (!key) throw new HTTPException(400, { message: 'No "object_key"' })
  // The relative address is resolved against the request, because the client needs a full one to
  // upload to.
  return succeed(c, `${new URL(fileAddress(c, key), c.req.url)}?Signature=${Date.now()}`)
})

selling.put('/presigned/*', async c => {
  // The upload has to go without the session's `token` header and, as checked below, without a
  // content type. A client that adds either by default gets a 403.
  if (!c.req.query('Signature') || c.req.header('token'))
    throw new HTTPException(403, { message: 'The signature does not match' })
  const type = c.req.header('content-type')
  if (type) throw new HTTPException(403, { message: `"${type}" was not signed` })
  c.env.of(Seller).files.set(keyOf(c), { type: 'video/mp4', content: await c.req.arrayBuffer() })
  return c.body(null, 200)
})

selling.get('/presigned/*', c => {
  const file = c.env.of(Seller).files.get(keyOf(c))
  if (!file) throw new HTTPException(404, { message: 'No such file' })
  return c.body(file.content, 200, { 'Content-Type': file.type })
})

/**
 * Encodes each segment on its own, so the slashes of a key stay path separators while a space
 * becomes %20.
 */
const fileAddress = (c: Context<ServiceEnv>, key: string) =>
  `/services/${c.env.name}/presigned/${key.split('/').map(encodeURIComponent).join('/')}`

/**
 * Reverses `fileAddress`. It reads the path alone, so the signature in the query does not become
 * part of the key.
 */
const keyOf = (c: Context) =>
  decodeURIComponent(new URL(c.req.url).pathname.split('/presigned/')[1]!)
