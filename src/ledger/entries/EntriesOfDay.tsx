import { type ReactNode, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react'
import { NearScreen } from '../../widgets/NearScreen'
import type { PagingController } from '../../widgets/pagingController'
import type { LedgerEntry } from '../api/entries'
import { LedgerDates } from '../calendar/ledgerDates'
import { dayLabel } from './rangeNames'

type EntriesOfDayProps = {
  entries: PagingController<LedgerEntry>
  /** The place of its first entry. */
  first: number
  openId: number | null
  /** Where its name comes to rest while the entries scroll below it. */
  top: number
  children: (entry: LedgerEntry) => ReactNode
}

/** Far from the screen only its name is drawn. */
export function EntriesOfDay({ entries, first, openId, top, children }: EntriesOfDayProps) {
  const end = useSyncExternalStore(entries.subscribe, () => endOfDay(entries.shown.rows, first))
  const ofDay = entries.shown.rows.slice(first, end)
  const hasOpen = openId !== null && ofDay.some(({ id }) => id === openId)
  const cards = useRef<HTMLDivElement>(null)
  const [drawings, setDrawings] = useState(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: what changes its height
  useLayoutEffect(() => {
    if (!cards.current) setDrawings(drawings + 1) // undrawn, it keeps the room of what it held before
  }, [ofDay.length, hasOpen])
  return (
    <section>
      <DayName date={ofDay[0]?.date ?? null} top={top} />
      <NearScreen key={drawings}>
        <div ref={cards} className="flow-root">
          {ofDay.map(children)}
        </div>
      </NearScreen>
    </section>
  )
}

function endOfDay(rows: readonly LedgerEntry[], first: number): number {
  let end = first
  while (end < rows.length && rows[end]!.date === rows[first]!.date) end++
  return end
}

function DayName({ date, top }: { date: string | null; top: number }) {
  const day = LedgerDates.parseDate(date)
  return (
    <h3 className="medium-18 sticky z-1 bg-white py-4" style={{ top }}>
      {day ? dayLabel(day) : date}
    </h3>
  )
}
