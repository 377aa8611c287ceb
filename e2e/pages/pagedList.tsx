/*
 * Runs an ApiPagedList against a make-believe service whose answers are given from outside through
 * window.list. The controller asks for a page, readPage either parks the question or answers it
 * from a total, and the ids become Fence rows. Until serve is called, a page stays pending until
 * answer settles it.
 */
import '../../src/styles.css'
import { createRoot } from 'react-dom/client'
import { RestError } from '../../src/core/rest/apiResult'
import { ApiPagedList } from '../../src/widgets/ApiPagedList'
import { PagingController, pageOf } from '../../src/widgets/pagingController'

type Fence = { id: number; name: string; address: string }

/** What a test looks into and answers from outside. */
export type PagedListPage = {
  /** The pages that were asked for and wait for their answer. */
  asked: number[]
  /** Answers the oldest question with the rows of these ids, or fails it. */
  answer(ids: number[] | 'failure' | 'no list', name?: string): void
  /** Tells when the rows are new. */
  refresh(): Promise<void>
  /** Asks for another list. */
  ask(kind: 'pages' | 'whole'): void
  /**
   * Changes the row in the controller only. No question is asked.
   */
  rename(id: number, name: string): void
  /** Takes a row out while the service still thinks about it. */
  remove(id: number): { accept(): void; refuse(): void }
  /** Answers every question at once from now on, up to so many rows in all. */
  serve(total: number): void
}

declare global {
  interface Window {
    list: PagedListPage
  }
}

/**
 * Waits in the order of asking: readPage adds at the end and answer takes from the front.
 */
const questions: { page: number; reply: (ids: number[]) => void; fail: (error: Error) => void }[] =
  []
/**
 * While undefined, questions are parked. Once set, they are answered at once.
 */
let total: number | undefined

const address = 'Transport Nagar, near the weighbridge, Jaipur, Rajasthan 302003'
const fenceOf = (id: number, name = 'Yard'): Fence => ({ id, name: `${name} ${id}`, address })
/**
 * Ten ids to a page, counted from page 0. With an end of 25, page 2 gives 20 to 24 and page 3
 * gives an empty list, as the count is held at 0 or above.
 */
const rangeOf = (page: number, end: number) =>
  Array.from({ length: Math.min(10, Math.max(0, end - page * 10)) }, (_, i) => page * 10 + i)

/**
 * Read when the rows are built, just after the reply, so answer must set it first. Undefined falls
 * back to "Yard".
 */
let answeredName: string | undefined
/**
 * The optional call lets a missing list pass through as undefined instead of failing here.
 */
const readPage = (page: number) =>
  new Promise<number[]>((reply, fail) => {
    if (total === undefined) questions.push({ page, reply, fail })
    else reply(rangeOf(page, total))
  }).then(ids => ids?.map(id => fenceOf(id, answeredName)))
const pages = async (page: number) => pageOf(await readPage(page))
/**
 * Marks its first answer as the last, so the list is complete after one page.
 */
const whole = async (page: number) => ({ rows: await readPage(page), isLast: true })

const controller = new PagingController(pages, ({ id }) => id)

window.list = {
  get asked() {
    return questions.map(({ page }) => page)
  },
  answer(ids, name) {
    // Needs a waiting question, since there is nothing to take apart when the queue is empty.
    const { reply, fail } = questions.shift()!
    answeredName = name
    if (ids === 'failure') fail(new RestError('connection', 'No connection'))
    else reply(ids === 'no list' ? (undefined as unknown as number[]) : ids)
  },
  refresh: controller.refresh,
  ask: kind => controller.ask(kind === 'whole' ? whole : pages),
  rename: (id, name) => controller.change(id, fence => ({ ...fence, name })),
  // A promise runs its executor at once, so both functions are the real ones by the time they are
  // returned.
  remove(id) {
    let accept = () => {}
    let refuse = () => {}
    const answer = new Promise<void>((resolve, reject) => {
      accept = resolve
      refuse = reject
    })
    // A refusal rejects the promise, and this catch keeps it from surfacing as an unhandled
    // rejection.
    controller.remove(id, answer).catch(() => {})
    return { accept, refuse }
  },
  serve(rows) {
    // Set before asking, so that the new questions already find it. Those parked earlier still
    // need answer.
    total = rows
    controller.ask(pages)
  },
}

createRoot(document.getElementById('app')!).render(
  <main className="h-full overflow-y-auto bg-page">
    <ApiPagedList
      controller={controller}
      className="p-16"
      empty={<p>No geofences yet</p>}
      row={({ name, address }) => (
        <article className="mb-12 flex gap-12 rounded-8 border border-edge bg-white p-16">
          <span className="size-40 shrink-0 rounded-full bg-brand-soft" />
          <div className="min-w-0 grow">
            <h2 className="medium-16">{name}</h2>
            <p className="regular-12 text-muted">{address}</p>
            <div className="mt-8 flex gap-8">
              <button type="button" className="option-tile medium-12 px-12 py-4">
                Edit
              </button>
              <button type="button" className="option-tile medium-12 px-12 py-4">
                Delete
              </button>
            </div>
          </div>
        </article>
      )}
    />
  </main>,
)
