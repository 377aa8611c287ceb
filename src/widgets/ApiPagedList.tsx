import { memo, type ReactNode, useEffect, useRef, useSyncExternalStore } from 'react'
import { LoadView } from './LoadView'
import { NearScreen } from './NearScreen'
import { PAGE_SIZE, type PagingController } from './pagingController'

type ApiPagedListProps<Item> = {
  controller: PagingController<Item>
  /** Rows that haven't changed are drawn again only when this is another function. */
  row: (item: Item, index: number) => ReactNode
  /** Rows hold headings that stay in sight beyond them. Such rows see to `NearScreen` themselves. */
  hasStickyHeadings?: boolean
  /** Stands in for the first page while it loads. */
  loading?: ReactNode
  empty?: ReactNode
  /** Stands in for the first page when it could not be loaded. */
  failed?: (failure: unknown, retry: () => void) => ReactNode
  className?: string
}

/**
 * The rows of a paged list. It lies in whatever scrolls, and loads on before the owner gets to its end. Rows far
 * from the screen are not drawn: they keep no state of their own.
 */
export function ApiPagedList<Item>({
  controller,
  row,
  hasStickyHeadings = false,
  loading = <LoadView />,
  empty,
  failed = (failure, retry) => <LoadView failure={failure} onRetry={retry} />,
  className = '',
}: ApiPagedListProps<Item>) {
  const shown = useSyncExternalStore(controller.subscribe, () => controller.shown)
  const { rows, next } = shown
  const nearEnd = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: after each page the end lies elsewhere
  useEffect(() => {
    if (next !== 'wanted') return
    const observer = new IntersectionObserver(entries => {
      if (entries.at(-1)!.isIntersecting) void controller.loadNext()
    })
    observer.observe(nearEnd.current!)
    return () => observer.disconnect()
  }, [controller, shown])

  const isFirst = rows.length === 0
  const drawn = rows.map((item, i) => (
    <Row key={controller.keyOf(item) ?? `row ${i}`} row={row} item={item} index={i} />
  ))
  return (
    <div className={`relative ${isFirst ? 'h-full' : ''} ${className}`}>
      {hasStickyHeadings ? drawn : inPages(drawn)}
      {isFirst && next === 'none' && empty}
      {(next === 'wanted' || next === 'loading') && (isFirst ? loading : <LoadView />)}
      {typeof next === 'object' &&
        (isFirst ? (
          failed(next.failure, controller.loadNext)
        ) : (
          <LoadView failure={next.failure} onRetry={controller.loadNext} />
        ))}
      <div ref={nearEnd} className="pointer-events-none absolute bottom-0 h-800 max-h-full w-1" />
    </div>
  )
}

const inPages = (rows: ReactNode[]) =>
  Array.from({ length: Math.ceil(rows.length / PAGE_SIZE) }, (_, page) => (
    <NearScreen key={String(page)}>
      {rows.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE)}
    </NearScreen>
  ))

type RowProps = { row: (item: any, index: number) => ReactNode; item: unknown; index: number }

/** A further page doesn't draw the earlier rows again. */
const Row = memo(({ row, item, index }: RowProps) => row(item, index))
