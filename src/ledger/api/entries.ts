/*
 * Describes income and expense entries as zod schemas and wraps the service's calls for them. All
 * calls go out through `askEntries`; creating and deleting also pass through `changeBook` and
 * updating through `updateBook`, so that whatever shows the khata reloads. Creating an entry notes
 * the proposal that it confirms in `underway`, which `PossibleTransactionApi` reads to leave that
 * proposal out until the request has ended.
 */
import * as z from 'zod/mini'
import { Refusal } from '../../core/rest/apiResult'
import { del, get, path, post, put } from '../../core/rest/endpoints'
import { flag, list, nested, text, whole } from '../../core/rest/kinds'
import { changeBook, updateBook } from '../bookChanges'
import { askEntries, entryOwner } from './ledgerClient'

/** Amounts of entries are texts, days are written dd-MM-yyyy. */
export const EntryTrip = z.object({
  source: text,
  destination: text,
  advanceAmount: text,
  partyId: text,
})
export type EntryTrip = z.infer<typeof EntryTrip>

/** What create and update answer. */
const TransactionRecord = z.object({
  id: whole,
  type: text,
  category: text,
  amount: text,
  vehicle_no: text,
  vehicle_id: text,
  date: text,
  user_id: text,
  note: text,
  trip: nested(EntryTrip),
})
export type TransactionRecord = z.infer<typeof TransactionRecord>

export const LedgerEntry = z.extend(TransactionRecord, {
  /** "SYSTEM" for what the service has written by itself. */
  created_by: text,
  title_text: text,
})
export type LedgerEntry = z.infer<typeof LedgerEntry>

export const LedgerVehicle = z.object({ vehicle_no: text, vehicle_id: text })
export type LedgerVehicle = z.infer<typeof LedgerVehicle>
const LedgerVehicleList = z.object({ count: whole, vehicles: z.array(LedgerVehicle) })

export const ProfitLossSummary = z.object({
  start_date: text,
  end_date: text,
  total_expense: text,
  total_income: text,
  /** One for each expense type, in the order of `ledgerExpenseCategories`. */
  expense: list(z.object({ expense_type: text, total_sum: text })),
  balance: text,
  profit: flag,
})
export type ProfitLossSummary = z.infer<typeof ProfitLossSummary>

export type ProfitLossQuery = { vehicle_ids?: string; start_date: string; end_date: string }
export type LedgerQuery = ProfitLossQuery & { categories?: string; types?: string }

const StateCityPlace = z.object({ id: whole, name: text, stateId: whole })
export type StateCityPlace = z.infer<typeof StateCityPlace>

export type TransactionCreateRequest = {
  type: string | null
  category: string | null
  amount: string
  vehicle_id: string | null
  date: string
  note: string | null
  vehicle_no: string | null
  user_id: null
  /** The proposal that the entry confirms. */
  promising_id: number | null
  trip?: EntryTrip
}

/** Only what is given changes. */
export type TransactionUpdateRequest = {
  /**
   * Goes into the path and into the key for `updateBook`, not into the body.
   */
  id: number
  type?: string
  amount?: string
  vehicle_id?: string
  vehicle_no?: string
  date?: string
  note?: string
  trip?: EntryTrip
}

const BOOK = '/rest/haulvek/book-keeper'
const Accept = 'application/json'

export const LedgerActiveApi = {
  // A null flag is passed on instead of being turned into false, so the caller decides what an
  // unknown answer means.
  async fetchIsExpenseUser(closed: AbortSignal): Promise<boolean | null> {
    const answer = z.object({ is_expense_user: flag })
    return (await askEntries(get(`${BOOK}/is-active`, answer), closed)).is_expense_user
  },
}

/** Proposals on their way into the khata. Until they arrive, the service still makes them. */
const underway = new Set<number | null>()

export const CreateTransactionApi = {
  createTransaction(request: TransactionCreateRequest): Promise<TransactionRecord> {
    const body = JSON.stringify(request)
    const call = post(`${BOOK}/transaction`, TransactionRecord, { body, headers: { Accept } })
    const answer = changeBook(askEntries(call))
    // Noted in the same synchronous run that starts the request, so a list of proposals answered
    // after that already leaves this one out.
    underway.add(request.promising_id)
    const arrived = () => underway.delete(request.promising_id)
    // Success and failure both remove the id: after a failure the proposal has to show up again so
    // that it can be confirmed once more. Giving both handlers to one `then` also keeps this
    // branch from raising an unhandled rejection, while the caller still gets the failure through
    // `answer`.
    answer.then(arrived, arrived)
    return answer
  },
}

export const UpdateTransactionApi = {
  updateTransaction({ id, ...changes }: TransactionUpdateRequest): Promise<TransactionRecord> {
    const call = put(path`/rest/haulvek/book-keeper/transaction/${id}`, TransactionRecord, {
      body: JSON.stringify(changes),
      headers: { Accept },
    })
    // Taken now, because `updateBook` may send the call again later, when somebody else could be
    // signed in.
    const owner = entryOwner()
    // The key names a single entry, so corrections of entry 7 are tracked together and don't wait
    // for those of entry 8. It takes a function and not a started promise, since it must be able
    // to send the same changes twice.
    return updateBook(`entry ${id}`, owner, () => askEntries(call, undefined, owner))
  },
}

export const DeleteTransactionApi = {
  /** Fails unless the service says that it is done. */
  async deleteTransaction(id: number): Promise<void> {
    const call = del(path`/rest/haulvek/book-keeper/transaction/${id}`, z.object({ success: text }))
    const { success } = await changeBook(askEntries(call))
    // `success` is a text, so exactly 'true' passes, while null, 'false' or any other text becomes
    // a `Refusal`. `changeBook` wraps just the call and doesn't see this refusal: for it, the
    // deletion was answered.
    if (success !== 'true') throw new Refusal()
  },
}

export const ProfitLossApi = {
  fetchProfitLoss: (query: ProfitLossQuery, closed: AbortSignal) =>
    askEntries(get(`${BOOK}/pnl`, ProfitLossSummary, { query }), closed),
}

export const LedgerListApi = {
  async fetchLedgerEntries(query: LedgerQuery, page: number, closed: AbortSignal) {
    const answer = z.object({ data: z.array(LedgerEntry) })
    // The paging is spread in last, so nothing in `query` can override it. Each request asks for
    // ten entries.
    const paged = { ...query, page_size: 10, page_no: page }
    return (await askEntries(get(`${BOOK}/ledger`, answer, { query: paged }), closed)).data
  },
}

export const LedgerVehicleApi = {
  async fetchVehicleList(closed: AbortSignal): Promise<LedgerVehicle[]> {
    const call = get('/rest/haulvek/vehicle/get-vehicle-list', LedgerVehicleList)
    return (await askEntries(call, closed)).vehicles
  },
  async searchVehicles(typed: string, closed: AbortSignal): Promise<LedgerVehicle[]> {
    const query = { vehicle_no: typed }
    const call = get('/rest/haulvek/vehicle/search', LedgerVehicleList, { query })
    return (await askEntries(call, closed)).vehicles
  },
}

export const PlaceSearchApi = {
  async searchPlaces(typed: string, closed: AbortSignal): Promise<StateCityPlace[]> {
    const answer = z.object({ data: z.array(StateCityPlace) })
    const call = get('/rest/haulvek/place/search', answer, { query: { key: typed } })
    return (await askEntries(call, closed)).data
  },
}

export const PossibleTransactionApi = {
  // There is nothing to search by, so the first argument is undefined; it keeps `closed` in second
  // place, as in the calls that take a query.
  async fetchPossibleTransactions(_: undefined, closed: AbortSignal): Promise<LedgerEntry[]> {
    const answer = z.object({ data: list(LedgerEntry) })
    const { data } = await askEntries(get('/rest/haulvek/possible/transactions', answer), closed)
    // Filters once the answer is in, so a confirmation that began during the request counts too.
    // With proposals 4, 5 and 6 in the answer and 5 under way, 4 and 6 are left.
    return data.filter(({ id }) => !underway.has(id))
  },
}

export const DisablePossibleTransactionApi = {
  // Runs outside `changeBook`, so it doesn't make the khata reload. The caller gets the `success`
  // text as it came.
  disablePossibleTransaction: (id: number | null) =>
    askEntries(
      get('/rest/haulvek/possible/transaction/disable', z.object({ success: text }), {
        query: { id },
      }),
    ),
}
