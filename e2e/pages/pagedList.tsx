import '../../src/styles.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { type ApiResult, RestError } from '../../src/core/rest/apiResult'
import { ApiPagedList } from '../../src/widgets/ApiPagedList'
import { PagingController } from '../../src/widgets/pagingController'

type Fence = { name: string; address: string }

/** What a test looks into and answers from outside. */
export type PagedListPage = {
  /** The pages that were asked for and wait for their answer. */
  asked: number[]
  /** Answers the oldest question with so many rows, or fails it. */
  answer(rows: number | 'failure' | 'no list', name?: string): void
  refresh(): void
  /** Answers every question at once from now on, up to so many rows in all. */
  serve(total: number): void
}

declare global {
  interface Window {
    list: PagedListPage
  }
}

type Answer = { data: { geofences: Fence[] } | null }

const questions: { page: number; reply: (answer: ApiResult<Answer>) => void }[] = []
let total: number | undefined

const rowsOf = (count: number, first: number, name = 'Yard') =>
  Array.from({ length: count }, (_, i) => ({
    name: `${name} ${first + i + 1}`,
    address: `Plot ${first + i}, Transport Nagar, near the weighbridge, Jaipur, Rajasthan 302003`,
  }))

const success = (geofences: Fence[]): ApiResult<Answer> => ({
  kind: 'ApiSuccess',
  data: { data: { geofences } },
})

const controller = new PagingController(
  page =>
    new Promise<ApiResult<Answer>>(reply => {
      if (total === undefined) questions.push({ page, reply })
      else reply(success(rowsOf(Math.min(10, Math.max(0, total - page * 10)), page * 10)))
    }),
  ({ data }) => data?.geofences,
)

window.list = {
  get asked() {
    return questions.map(({ page }) => page)
  },
  answer: (rows, name) => {
    const { page, reply } = questions.shift()!
    if (rows === 'failure')
      reply({ kind: 'ApiFailure', error: new RestError('connection', 'No connection') })
    else if (rows === 'no list') reply({ kind: 'ApiSuccess', data: { data: null } })
    else reply(success(rowsOf(rows, page * 10, name)))
  },
  refresh: controller.refresh,
  serve: rows => {
    total = rows
    controller.refresh()
  },
}

createRoot(document.getElementById('app')!).render(
  <StrictMode>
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
    </main>
  </StrictMode>,
)
