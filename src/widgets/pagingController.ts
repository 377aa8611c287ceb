import { type ApiResult, RestError } from '../core/rest/apiResult'

/** Every page is asked for with this size; a shorter one is the last. */
export const PAGE_SIZE = 10

export type PagedItems<Item> = {
  items: readonly Item[]
  next: 'wanted' | 'loading' | 'none' | { failure: unknown }
}

/** Loads a list page by page, from page 0 on. The screen that shows the list makes it. */
export class PagingController<Item, Answer = any> {
  #shown: PagedItems<Item> = { items: [], next: 'wanted' }
  #page = 0
  #list = new AbortController()
  #listeners = new Set<() => void>()

  constructor(
    /** The signal ends with the list that the page belongs to. */
    private readonly fetchPage: (page: number, signal: AbortSignal) => Promise<ApiResult<Answer>>,
    /** An answer without a list counts as failed. */
    private readonly toItems: (answer: Answer) => readonly Item[] | null | undefined,
  ) {}

  get shown(): PagedItems<Item> {
    return this.#shown
  }

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  /** Starts anew from the first page. */
  refresh = (): void => {
    this.#list.abort()
    this.#list = new AbortController()
    this.#page = 0
    this.#show({ items: [], next: 'wanted' })
  }

  /** Loads the next page, or once more the one that failed. */
  loadNext = async (): Promise<void> => {
    const { next } = this.#shown
    if (next === 'loading' || next === 'none') return
    const { signal } = this.#list
    this.#show({ ...this.#shown, next: 'loading' })
    try {
      const result = await this.fetchPage(this.#page, signal)
      if (signal.aborted) return
      if (result.kind === 'ApiFailure') throw result.error
      const items = this.toItems(result.data)
      if (!items) throw new Error('The answer holds no list')
      this.#page++
      this.#show({
        items: [...this.#shown.items, ...items],
        next: items.length < PAGE_SIZE ? 'none' : 'wanted',
      })
    } catch (failure) {
      if (signal.aborted) return
      if (!(failure instanceof RestError)) reportError(failure)
      this.#show({ ...this.#shown, next: { failure } })
    }
  }

  #show(shown: PagedItems<Item>) {
    this.#shown = shown
    for (const listener of this.#listeners) listener()
  }
}
