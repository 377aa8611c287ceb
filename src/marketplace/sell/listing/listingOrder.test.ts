import { beforeEach, expect, test, vi } from 'vitest'
import { read } from '../../../core/rest/kinds'
import { ownerSession, registerMarketplaceServices } from '../../api/repositories'
import { VehicleInfo } from '../../api/sellerListings'
import { ListingOrder } from './listingOrder'
import { formOf } from './sellListingForm'

const form = formOf(read(VehicleInfo, { vehicle_no: 'HR55AK4821' }))
const isNew = { order_id: null, order_status: null }

/** A service that keeps listings. It may lose its answers, or get no request at all. */
let network: 'good' | 'loses answers' | 'down'
let listings: Record<string, any>[]
let writes: string[]
let beforeAnswer: () => Promise<unknown> | void

beforeEach(() => {
  network = 'good'
  listings = []
  writes = []
  beforeAnswer = () => {}
  vi.stubGlobal('fetch', async (request: Request) => {
    if (network === 'down') throw new TypeError('Failed to fetch')
    if (request.method === 'GET') return Response.json({ data: listings })
    const { price, order_status } = await request.json()
    const id = request.url.split('/').at(-1)
    let listing = listings.find(({ order_id }) => order_id === id)
    if (!listing) {
      listing = { order_id: String(7 + listings.length), vehicle_no: 'HR55AK4821' }
      listings.push(listing)
    }
    Object.assign(listing, { price, order_status })
    writes.push(`${request.method} ${price} ${order_status}`)
    await beforeAnswer()
    if (network === 'loses answers') throw new TypeError('Failed to fetch')
    return Response.json({ order_id: Number(listing.order_id) })
  })
  registerMarketplaceServices({ baseUrl: 'https://market.example', headers: {} })
})

test('the first save creates the listing, later ones follow in turn with the latest values', async () => {
  const order = new ListingOrder(form, isNew, ownerSession())
  let answer = () => {}
  beforeAnswer = () => new Promise<void>(resolve => (answer = resolve))
  order.form = { ...form, price: 1 }
  void order.save()
  await vi.waitFor(() => expect(writes).toHaveLength(1))
  order.form = { ...form, price: 2 }
  void order.save()
  order.form = { ...form, price: 3 }
  const saved = order.save()
  beforeAnswer = () => {}
  answer()
  await saved
  expect(writes).toEqual(['POST 1 null', 'PUT 3 null'])
  expect(order).toMatchObject({ id: '7', hasChanges: false })
})

test('a save that fails is made up for, and a lost answer creates no second listing', async () => {
  const order = new ListingOrder(form, isNew, ownerSession())
  network = 'down'
  order.form = { ...form, price: 1 }
  await order.save()
  expect(order.hasChanges).toBe(true)
  network = 'loses answers'
  await order.save()
  expect(order.hasChanges).toBe(true)
  network = 'good'
  await order.save()
  expect(writes).toEqual(['POST 1 null', 'PUT 1 null'])
})

test('sending creates what was never saved, and is the last word', async () => {
  const order = new ListingOrder(form, isNew, ownerSession())
  network = 'down'
  order.form = { ...form, price: 5 }
  await expect(order.send()).rejects.toThrow('No connection')
  network = 'good'
  await order.send()
  order.form = { ...form, price: 6 }
  await order.save()
  expect(writes).toEqual(['POST 5 null', 'PUT 5 PENDING'])
})

test.each([null, 'APPROVE'])(
  'a listing (%s) whose sending arrived without an answer counts as sent',
  async order_status => {
    const known = { order_id: '7', order_status }
    listings = [{ ...known, vehicle_no: 'HR55AK4821' }]
    const order = new ListingOrder(form, known, ownerSession())
    order.form = { ...form, price: 5 }
    network = 'loses answers'
    await expect(order.send()).rejects.toThrow()
    network = 'good'
    await order.save()
    expect(writes).toEqual(['PUT 5 PENDING'])
    expect(order.hasChanges).toBe(false)
  },
)

test('a listing that was deleted while a save hung is not created again', async () => {
  const order = new ListingOrder(form, isNew, ownerSession())
  let answer = () => {}
  beforeAnswer = () => new Promise<void>(resolve => (answer = resolve))
  network = 'loses answers'
  order.form = { ...form, price: 1 }
  void order.save()
  await vi.waitFor(() => expect(writes).toHaveLength(1))
  const next = order.save()
  listings = []
  beforeAnswer = () => {}
  order.close()
  answer()
  await next
  expect(listings).toEqual([])
})
