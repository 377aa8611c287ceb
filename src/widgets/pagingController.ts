import { useLayoutEffect, useState } from 'react'
import { useOnTop } from '../toolkit/navigator'
import { CallFailure } from '../toolkit/requestHolder'
import { useOpened } from '../toolkit/useOpened'
import { failureWords } from './failureWords'
import { failureText } from './LoadView'
import { ToastService } from './toastService'

/** Rows that the services put on a page. */
export const PAGE_SIZE = 10

/** A call without a page number brings everything, and so the last page. */
type ListPage<Row> = { rows: readonly Row[]; isLast: boolean }

/** The answer to a call with a page number: a short page is the last. An answer without a list is a failure. */
export const pageOf = <Row>(rows: readonly Row[] | null | undefined): ListPage<Row> => {
  if (!rows) throw new Error('The answer holds no list')
  return { rows, isLast: rows.length < PAGE_SIZE }
}

/** Asks for one page, from 0 on, and throws when that fails. */
type FetchPage<Row> = (page: number, signal: AbortSignal) => Promise<ListPage<Row>>
/** Asks for all rows in one call, where the service offers one. */
type FetchAll<Row> = (signal: AbortSignal) => Promise<readonly Row[]>
type Key = string | number

/**
 * The pages of a screen's list. Their reading ends with the screen. To ask something else, give another function.
 *
 *     const tripsOf = (vehicle: string) => async (page: number, signal: AbortSignal) =>
 *       pageOf(dataOf(await fetchTrips({ vehicle, page }, { signal })))
 *
 *     const trips = usePagingController(tripsOf('HR55AK4821'), trip => trip.tripId)
 *     trips.ask(tripsOf('RJ14GG7306'))
 */
export function usePagingController<Row>(
  fetchPage: FetchPage<Row>,
  keyOf: (row: Row) => Key | null | undefined,
  fetchAll?: FetchAll<Row>,
): PagingController<Row> {
  const [controller] = useState(() => new PagingController(fetchPage, keyOf, fetchAll))
  const isOnTop = useOnTop()
  useLayoutEffect(() => controller.setOnTop(isOnTop), [controller, isOnTop])
  useOpened(() => () => controller.close())
  return controller
}

type PagedRows<Row> = {
  rows: readonly Row[]
  next: 'wanted' | 'loading' | 'refreshing' | 'none' | { failure: unknown }
}

/** Loads a list page by page. */
export class PagingController<Row> {
  #isOnTop = true
  /** It could not be read anew while another page covered it. */
  #isStale = false
  #shown: PagedRows<Row> = { rows: [], next: 'wanted' }
  #listeners = new Set<() => void>()
  #reading = new AbortController()
  #isClosed = false
  #lists = 0
  #hasMore = true
  /** How many rows of the service lie before the next page. */
  #passed = 0
  #removals: Promise<unknown> = Promise.resolve()

  constructor(
    private fetchPage: FetchPage<Row>,
    /** Rows without a key all count as different. */
    readonly keyOf: (row: Row) => Key | null | undefined,
    private readonly fetchAll?: FetchAll<Row>,
  ) {}

  get shown(): PagedRows<Row> {
    return this.#shown
  }

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  /** What the owner comes back to must be up to date. */
  setOnTop(isOnTop: boolean): void {
    this.#isOnTop = isOnTop
    if (!isOnTop || !this.#isStale) return
    this.#isStale = false
    void this.refreshAll()
  }

  /** Starts anew with another question. */
  ask(fetchPage: FetchPage<Row>): void {
    this.fetchPage = fetchPage
    this.#reading.abort()
    this.#lists++
    this.#passed = 0
    this.#show({ rows: [], next: 'wanted' })
  }

  /** Reads the list anew and answers when that is done. The old rows stay meanwhile, and after a failure. */
  refresh = (): Promise<void> => this.#refreshTo(0)

  /**
   * Like `refresh`, but as far down as the owner has come: he keeps his place. `onFailed` answers to a
   * failure, which he is then not told.
   */
  refreshAll = (onFailed?: () => void): Promise<void> =>
    this.#refreshTo(Math.ceil(this.#shown.rows.length / PAGE_SIZE) - 1, onFailed)

  async #refreshTo(lastPage: number, onFailed?: () => void): Promise<void> {
    if (this.#shown.rows.length === 0) {
      this.ask(this.fetchPage)
      return this.loadNext()
    }
    this.#show({ ...this.#shown, next: 'refreshing' })
    await this.#read(
      () => [0, lastPage],
      ({ rows, isLast, page }) => this.#take(this.#distinct(rows), isLast, page),
      failure => {
        this.#show({ ...this.#shown, next: this.#hasMore ? 'wanted' : 'none' })
        if (onFailed) onFailed()
        else if (this.#isOnTop)
          ToastService.show(`${failureWords.outdated} ${failureText(failure, '')}`)
        else this.#isStale = true
      },
    )
  }

  /** Loads the next page, or once more the one that failed. */
  loadNext = async (): Promise<void> => {
    const { next } = this.#shown
    if (next !== 'wanted' && typeof next === 'string') return
    this.#show({ ...this.#shown, next: 'loading' })
    await this.#read(
      () => {
        const page = Math.floor(this.#passed / PAGE_SIZE)
        return [page, page]
      },
      ({ rows, isLast, page }) => {
        const known = this.#shown.rows.length
        const all = this.#distinct([...this.#shown.rows, ...rows])
        // A service that knows no pages sends the same rows again.
        this.#take(all, isLast || all.length === known, page)
      },
      failure => this.#show({ ...this.#shown, next: { failure } }),
    )
  }

  change(key: Key, change: (row: Row) => Row): void {
    const rows = this.#shown.rows.map(row => (this.keyOf(row) === key ? change(row) : row))
    this.#show({ ...this.#shown, rows })
  }

  /**
   * Takes a row out at once. Where the service has yet to answer to its removal, later pages wait
   * for that, or they would skip a row. After a refusal the row is back, and the caller gets the error.
   */
  remove(key: Key, answer?: Promise<unknown>): Promise<void> {
    const removal = this.#remove(key, answer)
    this.#removals = Promise.allSettled([this.#removals, removal])
    return removal
  }

  close(): void {
    this.#isClosed = true
    this.#reading.abort()
  }

  async #remove(key: Key, answer?: Promise<unknown>) {
    const list = this.#lists
    const place = this.#shown.rows.findIndex(row => this.keyOf(row) === key)
    if (place < 0) return void (await answer)
    const row = this.#shown.rows[place]!
    this.#passed--
    this.#show({ ...this.#shown, rows: this.#shown.rows.toSpliced(place, 1) })
    try {
      await answer
    } catch (refusal) {
      if (list === this.#lists) {
        this.#passed++
        this.#show({ ...this.#shown, rows: this.#shown.rows.toSpliced(place, 0, row) })
      }
      throw refusal
    }
  }

  #distinct(rows: readonly Row[]) {
    const known = new Set<Key>()
    return rows.filter(row => {
      const key = this.keyOf(row)
      return key == null || (!known.has(key) && known.add(key))
    })
  }

  /** Takes the place of a reading that still runs. */
  async #read(
    wantedPages: () => [first: number, last: number],
    take: (answer: ListPage<Row> & { page: number }) => void,
    fail: (failure: unknown) => void,
  ) {
    if (this.#isClosed) return
    this.#reading.abort()
    const { signal } = (this.#reading = new AbortController())
    try {
      for (;;) {
        const removals = this.#removals
        await removals
        if (signal.aborted) return
        const answer = await this.#fetchPages(...wantedPages(), signal)
        if (signal.aborted) return
        // While a row leaves, nobody knows whether the answer still counts it.
        if (removals === this.#removals) return take(answer)
      }
    } catch (failure) {
      if (signal.aborted) return
      if (!(failure instanceof CallFailure)) reportError(failure)
      fail(failure)
    }
  }

  async #fetchPages(first: number, last: number, signal: AbortSignal) {
    if (first < last && this.fetchAll) {
      const all = await this.fetchAll(signal)
      const end = (last + 1) * PAGE_SIZE
      return { rows: all.slice(0, end), isLast: all.length <= end, page: last }
    }
    const rows: Row[] = []
    for (let page = first; ; page++) {
      const answer = await this.fetchPage(page, signal)
      rows.push(...answer.rows)
      if (answer.isLast || page >= last) return { rows, isLast: answer.isLast, page }
    }
  }

  #take(rows: readonly Row[], isLast: boolean, page: number) {
    this.#passed = (page + 1) * PAGE_SIZE
    this.#hasMore = !isLast
    this.#show({ rows, next: isLast ? 'none' : 'wanted' })
  }

  #show(shown: PagedRows<Row>) {
    this.#shown = shown
    for (const listener of this.#listeners) listener()
  }
}
