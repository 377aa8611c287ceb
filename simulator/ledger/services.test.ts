/*
 * Checks the ledger through its HTTP routes, from the request to the JSON answer. One test starts
 * from an empty book and follows a single payment as it is made, edited and deleted; the other
 * compares the totals of the sample book with sums over its entries. Services are created anew
 * before each test, and call sends the requests and merges the status with the fields of the
 * answer.
 */
import { beforeEach, expect, test } from 'vitest'
import { createServices } from '../services'

const BOOK = '/rest/haulvek/book-keeper'
let services = createServices()
beforeEach(() => {
  services = createServices()
})

/**
 * The answer has to be a JSON object. Its fields are spread after the HTTP status, so a field
 * named status in the body would win.
 */
async function call(method: string, path: string, body?: unknown): Promise<any> {
  const answer = await services.request(`/services/test${path}`, {
    method,
    headers: { token: 'token-test' },
    body: body ? JSON.stringify(body) : undefined,
  })
  return { status: answer.status, ...((await answer.json()) as object) }
}

/**
 * Amounts go in as text in rupees, and an empty advance counts as none.
 */
const trip = (amount: string, advance: string, partyId: string) => ({
  type: 'Income',
  category: 'Income',
  amount,
  vehicle_id: '1001',
  date: '05-03-2026',
  note: null,
  vehicle_no: 'HR55AK4821',
  user_id: null,
  promising_id: null,
  trip: { source: 'Agra', destination: 'Pune', advanceAmount: advance, partyId },
})

async function openEmptyBook() {
  // The switch is set under the same name, test, that call uses in its path, and before the party
  // is added, so that the sums below start from nothing.
  await services.request('/control/test/switches', {
    method: 'POST',
    body: JSON.stringify({ ledgerBook: 'empty' }),
  })
  const { partyId } = await call('POST', `${BOOK}/party`, { name: 'Asha', phoneNo: '9800000001' })
  return partyId as number
}

test('a payment settles the oldest trips first, and gives them back when it is changed or deleted', async () => {
  const partyId = await openEmptyBook()
  const first = await call('POST', `${BOOK}/transaction`, trip('1000.5', '200', String(partyId)))
  await call('POST', `${BOOK}/transaction`, trip('500', '', String(partyId)))
  const pending = async () => {
    const { totalPendingAmount, unsettledTripList, settledTripList } = await call(
      'GET',
      `${BOOK}/party-pending-amount/${partyId}`,
    )
    const open = unsettledTripList.map((trip: any) => trip.pendingAmount)
    return [totalPendingAmount, open, settledTripList.length]
  }
  // 1000.5 less the advance of 200 leaves 800.5, and with the 500 of the second trip 1300.5 is
  // owed. The newer trip is listed first.
  expect(await pending()).toEqual([1300.5, [500, 800.5], 0])

  const payment = { partyId, date: '2026-03-06', remark: '' }
  const { paymentId } = await call('POST', `${BOOK}/party-level/settle-amount`, {
    ...payment,
    amount: 900.5,
  })
  // Of the 900.5 paid, 800.5 settles the older trip and the remaining 100 brings the newer one
  // down from 500 to 400.
  expect(await pending()).toEqual([400, [400], 1])

  // The address ends in an open amount, which the two checks fill in. 800.5 is already settled on
  // this trip: 1000 less the advance leaves only 800, too little, while 1000.5 is just enough.
  const objection = `${BOOK}/edit-validate/${first.id}?adv=200&input_field=ti&amount=`
  expect((await call('GET', `${objection}1000`)).message).toContain('800.5')
  expect((await call('GET', `${objection}1000.5`)).message).toBeNull()

  const edit = { partyId: String(partyId), paymentId: String(paymentId), date: '2026-03-06' }
  // Without this payment the party owes 1300.5, so 1301 is more than it could cover.
  const refused = await call('PUT', `${BOOK}/party-level/edit-payment`, {
    ...edit,
    amount: '1301.0',
    remark: '',
  })
  expect(refused).toMatchObject({ status: 400, success: false })
  // The earlier 900.5 is taken back before the 0.25 is applied, so the older trip is open again
  // with 800.25.
  await call('PUT', `${BOOK}/party-level/edit-payment`, { ...edit, amount: '0.25', remark: '' })
  expect(await pending()).toEqual([1300.25, [500, 800.25], 0])
  await call('DELETE', `${BOOK}/delete-payment?paymentId=${paymentId}&isTripLevel=false`)
  expect(await pending()).toEqual([1300.5, [500, 800.5], 0])
})

test('the totals of the sample book are those of its entries', async () => {
  const totals = await call('GET', `${BOOK}/pnl`)
  // The page must be large enough for the whole book, or the sums over its entries would fall
  // short of the totals.
  const { data } = await call('GET', `${BOOK}/ledger?page_no=0&page_size=1000`)
  // Adds in whole paise and divides once at the end, since adding fractions of rupees could miss
  // the exact comparison below.
  const total = (category: string) =>
    data
      .filter((entry: any) => entry.category === category)
      .reduce((sum: number, { amount }: any) => sum + Math.round(amount * 100), 0) / 100
  expect(data.length).toBeGreaterThan(100)
  expect(Number(totals.total_income)).toBe(total('Income'))
  expect(Number(totals.total_expense)).toBe(total('Expense'))
  expect(totals.expense.map((row: any) => row.expense_type)).toEqual([
    'Diesel',
    'Toll',
    'Kisht',
    'Driver',
    'Other',
  ])
  const { partyList, totalPendingAmount } = await call('GET', `${BOOK}/party-pending-amount`)
  const owed = partyList.reduce((sum: number, party: any) => sum + party.pendingAmount * 100, 0)
  expect(Math.round(owed) / 100).toBe(totalPendingAmount)
})
