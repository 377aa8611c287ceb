/*
 * Draws a month grid that slides sideways, one page for each month the window touches. The page on
 * show is derived from focused, which the parent owns, so arrows and slides only report a day
 * through onFocused and the view moves once the parent passes it back. Marks and tap handlers go
 * through the pages to the day cells unchanged.
 */
import {
  differenceInCalendarMonths,
  eachDayOfInterval,
  eachMonthOfInterval,
  endOfMonth,
  endOfWeek,
  getWeeksInMonth,
  startOfWeek,
} from 'date-fns'
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { Carousel } from '../../widgets/carousel/Carousel'
import { DateTimeHelper } from '../../widgets/dateTimeHelper'
import { CalendarDayCell } from './CalendarDayCell'
import { type DayRange, monthName } from './ledgerDates'
import type { PickedDays } from './pickedDays'

export type DayTaps = { onDayTapped: (day: Date) => void; onDayLongPressed: (day: Date) => void }

type MonthCalendarProps = DayTaps & {
  /** The first and the last day that can be chosen. */
  window: DayRange
  /** Any day of the month in sight. */
  focused: Date
  onFocused: (day: Date) => void
  picked: PickedDays
}

/**
 * A sixth of what the screen height leaves after 320px, held between 40px and 52px: a screen 600px
 * high gives 280 / 6, about 46.7px.
 */
const WEEK = 'clamp(40px, (100dvh - 320px) / 6, 52px)'

/** What the calendar leaves free in this month: its arrows stay under the finger. */
export const spareWeeks = (month: Date) => `${6 - getWeeksInMonth(month)} * ${WEEK}`

/** One month a page. */
export function MonthCalendar({ window, focused, onFocused, ...days }: MonthCalendarProps) {
  const months = eachMonthOfInterval(window)
  // Counts calendar months from window.start: with a window from September 27 to December 26, a
  // focused day in November gives page 2 of 0 to 3. A day past the window stays on the last page.
  const page = Math.min(differenceInCalendarMonths(focused, window.start), months.length - 1)
  // Reports the first of the month, which may lie before window.start. That is enough, since only
  // the month of focused is read here.
  const turnTo = (page: number) => onFocused(months[page]!)
  // Has to count weeks from the same weekday as the grid in CalendarMonthPage, or the clipped box
  // would cut off a row or leave a gap.
  const weeks = getWeeksInMonth(months[page]!)
  return (
    <section aria-label="Calendar">
      <CalendarMonthHeader
        month={months[page]!}
        onPrevious={page > 0 ? () => turnTo(page - 1) : undefined}
        onNext={page + 1 < months.length ? () => turnTo(page + 1) : undefined}
      />
      <div
        className="overflow-clip transition-[height] duration-200"
        style={{ ['--week' as string]: WEEK, height: `calc(20px + ${weeks} * var(--week))` }}
      >
        <Carousel label="Months" index={page} onSlide={turnTo}>
          {months.map(month => (
            <CalendarMonthPage key={+month} month={month} window={window} {...days} />
          ))}
        </Carousel>
      </div>
    </section>
  )
}

type CalendarMonthHeaderProps = { month: Date; onPrevious?: () => void; onNext?: () => void }

function CalendarMonthHeader({ month, onPrevious, onNext }: CalendarMonthHeaderProps) {
  return (
    <div className="flex items-center justify-between pb-8">
      <CalendarChevron label="Previous month" onTap={onPrevious} icon={ChevronLeft} />
      <h3 aria-live="polite" className="medium-16">
        {monthName(month)} {month.getFullYear()}
      </h3>
      <CalendarChevron label="Next month" onTap={onNext} icon={ChevronRight} />
    </div>
  )
}

type CalendarChevronProps = { label: string; onTap?: () => void; icon: typeof ChevronLeft }

const CalendarChevron = ({ label, onTap, icon: Icon }: CalendarChevronProps) => (
  <button
    type="button"
    aria-label={label}
    disabled={!onTap}
    className="flex size-44 items-center justify-center disabled:cursor-default disabled:text-outline"
    onClick={onTap}
  >
    <Icon className="size-32 rounded-6 border border-line p-4" />
  </button>
)

type CalendarMonthPageProps = DayTaps & { month: Date; window: DayRange; picked: PickedDays }

/** Whole weeks, from Sunday on. */
function CalendarMonthPage({ month, ...days }: CalendarMonthPageProps) {
  // Relies on month being the first day of its month, as eachMonthOfInterval gives it. May 2026
  // runs from April 26 to June 6, which is 42 cells or 6 rows.
  const shown = eachDayOfInterval({ start: startOfWeek(month), end: endOfWeek(endOfMonth(month)) })
  return (
    <div className="grid auto-rows-(--week) grid-cols-7 grid-rows-[20px]">
      {DateTimeHelper.weekdayShortNames.map(name => (
        <span key={name} aria-hidden className="medium-12 text-center uppercase">
          {name}
        </span>
      ))}
      {shown.map(day => (
        <CalendarDayCell key={+day} day={day} month={month} {...days} />
      ))}
    </div>
  )
}
