import { startOfMonth, startOfToday } from 'date-fns'
import { useState } from 'react'
import { loads } from '../../toolkit/requestHolder'
import { useHolderListener, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { pageOf, usePagingController } from '../../widgets/pagingController'
import {
  LedgerListApi,
  type LedgerVehicle,
  ProfitLossApi,
  type ProfitLossSummary,
} from '../api/entries'
import { useBookChanges } from '../bookChanges'
import { type DayRange, LedgerDates } from '../calendar/ledgerDates'
import type { LedgerFilter } from './LedgerFilterPanel'

export class ProfitLossController extends loads('ProfitLoss', ProfitLossApi.fetchProfitLoss) {}

type Wanted = { range: DayRange; vehicle: LedgerVehicle | null; filter: LedgerFilter }

/** What the owner wants to see of his khata: the totals of a time, and its entries. */
export function useOwnLedger(day?: Date) {
  const [wanted, setWanted] = useState<Wanted>(() => ({
    range: { start: day ?? startOfMonth(startOfToday()), end: day ?? startOfToday() },
    vehicle: null,
    filter: {},
  }))
  const totals = useOwn(() => new ProfitLossController())
  const [summary, setSummary] = useState<ProfitLossSummary>()
  const entries = usePagingController(entriesOf(wanted), ({ id }) => id)
  const loadTotals = () => totals.send(queryOf(wanted))
  const reload = () => {
    loadTotals()
    void entries.refreshAll()
  }
  useHolderListener(totals, state => {
    if (state.kind === 'ProfitLossLoading') return // what the owner reads stays
    setSummary(state.kind === 'ProfitLossLoaded' ? state.data : undefined)
  })
  useOpened(loadTotals)
  useBookChanges(reload)

  /** The filter is for the list alone. */
  function show(part: Partial<Wanted>) {
    const next = { ...wanted, ...part }
    setWanted(next)
    entries.ask(entriesOf(next))
    if (part.filter) return
    totals.reset()
    totals.send(queryOf(next))
  }
  return { ...wanted, totals, summary, entries, reload, show }
}

const queryOf = ({ range, vehicle }: Wanted) => ({
  vehicle_ids: vehicle?.vehicle_id ?? undefined,
  start_date: LedgerDates.formatDate(range.start),
  end_date: LedgerDates.formatDate(range.end),
})

const entriesOf = (wanted: Wanted) => async (page: number, closed: AbortSignal) =>
  pageOf(
    await LedgerListApi.fetchLedgerEntries({ ...queryOf(wanted), ...wanted.filter }, page, closed),
  )
