/*
 * Runs `ListingOrder` against a stubbed `fetch` that keeps listings in memory. Each test sets how
 * the network behaves, changes `order.form`, and compares the log of writes with what the order
 * believes has arrived. The setup before each test resets all this shared state.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { read } from '../../../core/rest/kinds'
import { currentOwner, registerMarketplaceServices } from '../../api/repositories'
import { VehicleInfo } from '../../api/sellerListings'
import { ListingOrder } from './listingOrder'
import { formOf } from './sellListingForm'

/**
 * Tests change it by spreading a copy, because `hasChanges` compares forms by identity.
 */
const form = formOf(read(VehicleInfo, { vehicle_no: 'HR55AK4821' }))
const isNew = { order_id: null, order_status: null }

/** A service that keeps listings. It may lose its answers, or get no request at all. */
let network: 'good' | 'loses answers' | 'down'
let listings: Record<string, any>[]
/**
 * Holds what the service stored, including writes whose answer was lost.
 */
let writes: string[]
let beforeAnswer: () => Promise<unknown> | void

beforeEach(() => {
  network = 'good'
  listings = []
  writes = []
  beforeAnswer = () => {}
  vi.stubGlobal('fetch', async (request: Request) => {
    // Fails before anything is stored, whereas "loses answers" throws only after the listing has
    // changed.
    if (network === 'down') throw new TypeError('Failed to fetch')
    const id = request.url.split('/').at(-1)
    let listing = listings.find(({ order_id }) => order_id === id)
    // A path that ends in no known id gets the whole list, which is how an order without an id
    // finds its truck.
    if (request.method === 'GET') return Response.json(listing ?? { data: listings })
    const { price, order_status } = await request.json()
    if (!listing) {
      listing = { order_id: String(7 + listings.length), vehicle_no: 'HR55AK4821' }
      listings.push(listing)
    }
    Object.assign(listing, { price, order_status })
    // Logged before the wait, so a test can see that a write has arrived while its answer is still
    // held.
    writes.push(`${request.method} ${price} ${order_status}`)
    await beforeAnswer()
    if (network === 'loses answers') throw new TypeError('Failed to fetch')
    return Response.json({ order_id: Number(listing.order_id) })
  })
  registerMarketplaceServices({ baseUrl: 'https://market.example', headers: {} })
})

/** The service takes the next write, and answers once the function that this gives is called. */
function holdAnswer(): () => void {
  let answer = () => {}
  const held = new Promise<void>(resolve => (answer = resolve))
  beforeAnswer = () => {
    // Only one write is held; later ones are answered at once.
    beforeAnswer = () => {}
    return held
  }
  return answer
}

test('a write waits for the answer to the one before it: one save for all changes, or the sending', async () => {
  const order = new ListingOrder(form, isNew, currentOwner())
  const change = (price: number) => {
    order.form = { ...form, price }
    return order.save()
  }
  let answer = holdAnswer()
  void change(1)
  // The first save must be under way before the next is queued, or it would see that it is not the
  // last and skip its write.
  await vi.waitFor(() => expect(writes).toHaveLength(1))
  void change(2)
  const saved = change(3)
  answer()
  await saved
  // The save for 2 finds another behind it and writes nothing, so 3 goes out in one request.
  expect(writes).toEqual(['POST 1 null', 'PUT 3 null'])
  expect(order).toMatchObject({ id: '7', hasChanges: false })

  answer = holdAnswer()
  void change(4)
  await vi.waitFor(() => expect(writes).toHaveLength(3))
  void change(5)
  const sent = order.send()
  order.form = { ...form, price: 6 } // which he has not sent
  answer()
  await sent
  // The save for 5 gives way to the sending, which took its form when called. Price 6 came later
  // and remains a change.
  expect(writes.slice(2)).toEqual(['PUT 4 null', 'PUT 5 PENDING'])
  expect(order.hasChanges).toBe(true)
})

test('a save that fails is made up for, and a lost answer creates no second listing', async () => {
  const order = new ListingOrder(form, isNew, currentOwner())
  network = 'down'
  order.form = { ...form, price: 1 }
  await order.save()
  expect(order.hasChanges).toBe(true)
  network = 'loses answers'
  await order.save()
  expect(order.hasChanges).toBe(true)
  network = 'good'
  // This save finds the truck by its number, sees price 1 stored, and so has nothing to write.
  await order.save()
  expect(order).toMatchObject({ hasChanges: false, failure: undefined })
  order.form = { ...form, price: 2 }
  await order.save()
  expect(writes).toEqual(['POST 1 null', 'PUT 2 null'])
})

test('sending creates what was never saved, and is the last word', async () => {
  const order = new ListingOrder(form, isNew, currentOwner())
  network = 'down'
  order.form = { ...form, price: 5 }
  await expect(order.send()).rejects.toThrow('No answer')
  network = 'good'
  await order.send()
  order.form = { ...form, price: 6 }
  await order.save()
  // Creation goes first with no status, then the sending. After that the listing is no longer
  // unfinished, so saving price 6 writes nothing.
  expect(writes).toEqual(['POST 5 null', 'PUT 5 PENDING'])
})

test.each([null, 'APPROVE', 'PENDING'])(
  'a listing (%s) whose sending lost its answer counts as sent if it has arrived',
  async order_status => {
    const known = { order_id: '7', order_status }
    listings = [{ ...known, vehicle_no: 'HR55AK4821', price: 4 }]
    const order = new ListingOrder(form, known, currentOwner())
    order.form = { ...form, price: 5 }
    network = 'loses answers'
    await expect(order.send()).rejects.toThrow()
    network = 'good'
    // From null or APPROVE, the new PENDING status proves arrival. From PENDING it proves nothing,
    // so the stored price 5 has to match.
    await order.save()
    expect(writes).toEqual(['PUT 5 PENDING'])
    expect(order.hasChanges).toBe(false)

    order.form = { ...form, price: 6 }
    network = 'down'
    await expect(order.send()).rejects.toThrow()
    network = 'good'
    // The status was PENDING already and the stored price is 5, not 6, so the change still counts
    // as not arrived.
    await order.save()
    expect(writes).toHaveLength(1)
    expect(order.hasChanges).toBe(true)
  },
)

test('a listing that was deleted while a save hung is not created again', async () => {
  const order = new ListingOrder(form, isNew, currentOwner())
  const answer = holdAnswer()
  network = 'loses answers'
  order.form = { ...form, price: 1 }
  void order.save()
  await vi.waitFor(() => expect(writes).toHaveLength(1))
  const next = order.save()
  listings = []
  // The waiting save finds no such truck and would create it; closing makes its write return
  // early.
  order.close()
  answer()
  await next
  expect(listings).toEqual([])
})
