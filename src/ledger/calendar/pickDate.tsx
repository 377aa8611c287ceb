/*
 * Opens the date dialog as a sheet and hands its result to the caller as a promise, either one day
 * or a range. The module of the screen is imported dynamically rather than together with this one.
 */
import { lateScreen } from '../../toolkit/lateScreen'
import type { PageOpener } from '../../toolkit/navigator'
import type { DayRange } from './ledgerDates'

const SetDateScreen = lateScreen(async () => (await import('./SetDateScreen')).SetDateScreen)

/** Lets the owner choose a day. None when he dismisses the dialog. */
export async function pickDate(navigator: PageOpener, opensAt: Date): Promise<Date | undefined> {
  // Equal ends make the dialog open with a single day marked.
  const dates = { start: opensAt, end: opensAt }
  const view = <SetDateScreen isRange={false} dates={dates} />
  return (await navigator.push<DayRange>({ sheet: true, view }).result)?.start
}

export const pickDateRange = (
  navigator: PageOpener,
  dates: DayRange,
): Promise<DayRange | undefined> =>
  navigator.push<DayRange>({ sheet: true, view: <SetDateScreen isRange dates={dates} /> }).result
