/*
 * Checks the marketplace services by their HTTP routes. A new app is created before each test, and
 * `call` hands requests to it directly and decodes the answers. The filter tests compare the
 * counts of different queries with each other, so they need no fixed totals. The last test follows
 * one listing from upload to deletion, where later steps use the photo key and order id that
 * earlier ones returned.
 */
import { beforeEach, expect, test } from 'vitest'
import { createServices } from '../services'

let app: ReturnType<typeof createServices>
beforeEach(() => {
  app = createServices()
})

const BUY_SELL = '/services/a/rest/haulvek/buy-sell'

/**
 * Headers in `init` win over the default token, but they must be a plain object, since spreading a
 * `Headers` instance yields no entries. The status is not checked here: an error answer comes back
 * as its body.
 */
async function call(path: string, init?: RequestInit): Promise<any> {
  const headers = { token: 'token-a', ...init?.headers }
  const response = await app.request(`http://localhost${path}`, { ...init, headers })
  const text = await response.text()
  return response.headers.get('content-type')?.includes('json') ? JSON.parse(text) : text
}

/**
 * `query` is glued to the end, so it must be empty or begin with `&`. As a batch of ten is asked
 * for, the tests compare `count` and not the length of `data`.
 */
const listings = (query: string) =>
  call(`${BUY_SELL}/order/listing?filter-status=APPROVE&format_response-batch-count=10${query}`)

test('each filter finds as many trucks as it promises', async () => {
  const inDelhi = '&filter-cities=Delhi+-+NCR&filters-fuels=DIESEL,CNG'
  const filters: [kind: string, keyOf: (choice: any) => string][] = [
    ['BODY_F', ({ metaData }) => `filter-body_types=${metaData.name}`],
    ['VEHICLE_LENGTH_F', ({ text }) => `filter-length=${text}`],
    ['BRAND_MODEL_F', ({ metaData }) => `filter-brands=${metaData.brandModelDto.brand_id}`],
  ]
  for (const [kind, keyOf] of filters) {
    const { data } = await call(`${BUY_SELL}/filter-count/${kind}?filter-status=APPROVE${inDelhi}`)
    const choices: any[] = data[kind]
    // Without this, an empty list of choices would pass the loop below unchecked.
    expect(choices.filter(({ count }) => count > 0).length).toBeGreaterThan(4)
    // Choices with a count of zero are tried too: their listing must be empty.
    for (const choice of choices)
      expect((await listings(`${inDelhi}&${keyOf(choice)}`)).count).toBe(choice.count)
  }
})

test('a few models of one brand and all of another are found together', async () => {
  const brand = (id: number) => listings(`&filter-brands=${id}`)
  const model = await listings('&filter-brands=1&filter-model-groups=airavat_1109')
  expect(model.data[0]).toMatchObject({ brand: 'Airavat', model: 'LP 1109' })
  const both = await listings('&filter-brands=1,2&filter-model-groups=airavat_1109')
  // The model group may narrow brand 1 only. If it applied to brand 2 as well, the sum would come
  // out too small.
  expect(both.count).toBe(model.count + (await brand(2)).count)
})

test('an owner lists a truck with photo and video, changes it and takes it back', async () => {
  const json = { 'Content-Type': 'application/json' }
  const info = await call(`${BUY_SELL}/vehicle-info/TN22DC6175`)
  expect(info).toMatchObject({ listing_status: false, vehicle_no: 'TN22DC6175' })

  const form = new FormData()
  form.append('image', new Blob(['photo']), 'front.jpg')
  const photo = await call('/services/a/rest/haulvek/image/TN22DC6175/upload', {
    method: 'POST',
    body: form,
  })
  const key = 'buy_sell_TN22DC6175/clip.mp4'
  const { data: address } = await call(
    `/services/a/rest/haulvek/image/generate-put-presigned-url?object_key=${key}`,
  )
  // Goes past `call`, so the address has to work without the token header.
  const put = await app.request(address, { method: 'PUT', body: new Uint8Array([1, 2, 3]) })
  expect(put.status).toBe(200)

  const order = {
    brand_id: String(info.brand_id),
    model_id: String(info.model_id),
    gvw: info.gvw,
    axle: info.axle,
    vehicle_no: info.vehicle_no,
    model_year: info.model_year,
    fuel_type: info.fuel_type,
    body_type: info.body_type,
    vehicle_length: 20,
    price: 500000,
    vehicle_km: '-1',
    vehicle_image_keys: [photo],
    user_info: info.user_info,
    order_status: null,
    vehicle_video_keys: [key],
  }
  const save = (method: string, id: string | number, body: object) =>
    call(`${BUY_SELL}/order/${id}`, { method, headers: json, body: JSON.stringify(body) })
  const { order_id: id, order_status } = await save('POST', '', order)
  expect(order_status).toBe('INCOMPLETE')
  // The whole order is sent again, with only the status changed.
  await save('PUT', id, { ...order, order_status: 'PENDING' })

  const listing = await call(`${BUY_SELL}/order/${id}`)
  expect(listing).toMatchObject({ order_status: 'PENDING', videos: [{ key }], price: 500000 })
  // The stored bytes come back as text because their content type is not JSON.
  expect(await call(listing.vehicle_image_url_map[photo])).toBe('photo')
  const own = () => call(`${BUY_SELL}/order/listing?seller=true`)
  // The new listing is expected first, ahead of the five that the owner already has.
  expect((await own()).data.map((order: any) => order.order_status)).toEqual([
    'PENDING',
    'INCOMPLETE',
    'APPROVE',
    'PENDING',
    'REJECT',
    'APPROVE',
  ])
  await call(`${BUY_SELL}/order/${id}`, { method: 'DELETE' })
  expect((await own()).count).toBe(5)
})
