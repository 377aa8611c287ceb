import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual'
import {
  addDays,
  addMonths,
  clamp,
  differenceInCalendarMonths,
  eachDayOfInterval,
  eachMonthOfInterval,
  endOfMonth,
  format,
  getDay,
  getWeekOfMonth,
  getWeeksInMonth,
  isSameDay,
  startOfDay,
} from 'date-fns'
import { type KeyboardEvent, useLayoutEffect, useMemo, useRef, useState } from 'react'

/** Pixels with letters of ordinary size; months in sight are measured. */
const TITLE_HEIGHT = 72
const WEEK_HEIGHT = 48
const MONTH_GAP = 8

type RangeMonthCalendarProps = {
  /** The first and the last day that may be chosen. */
  firstDate: Date
  lastDate: Date
  /** The chosen days. Without either, today looks chosen. */
  start?: Date
  end?: Date
  onDayTapped: (day: Date) => void
}

/** The months between two days in one long list, which opens at the chosen day. */
export function RangeMonthCalendar({
  firstDate,
  lastDate,
  start,
  end,
  onDayTapped,
}: RangeMonthCalendarProps) {
  const [today] = useState(() => new Date())
  const limits = { start: startOfDay(firstDate), end: startOfDay(lastDate) }
  const chosen = {
    start: startOfDay(start ?? end ?? today),
    end: startOfDay(end ?? start ?? today),
  }
  const months = useMemo(() => eachMonthOfInterval(limits), [+limits.start, +limits.end])

  /** The one day that the Tab key reaches; from there the arrow keys lead on. */
  const [current, setCurrent] = useState(() => clamp(chosen.start, limits))
  const currentMonth = differenceInCalendarMonths(current, firstDate)

  const list = useRef<HTMLDivElement>(null)
  const shown = useVirtualizer({
    count: months.length,
    getScrollElement: () => list.current,
    estimateSize: i => TITLE_HEIGHT + getWeeksInMonth(months[i]!) * WEEK_HEIGHT + MONTH_GAP,
    overscan: 1,
    rangeExtractor: range =>
      [...new Set([currentMonth, ...defaultRangeExtractor(range)])].sort((a, b) => a - b),
  })

  useLayoutEffect(() => {
    const [top] = shown.getOffsetForIndex(currentMonth, 'start')!
    const dayEnd = TITLE_HEIGHT + getWeekOfMonth(current) * WEEK_HEIGHT // with the gap below
    const ownLine = 1 // falls together with the line above the list
    shown.scrollToOffset(top + ownLine + Math.max(0, dayEnd - list.current!.clientHeight))
  }, [])

  useLayoutEffect(() => {
    if (!list.current!.contains(document.activeElement)) return
    list.current!.querySelector<HTMLElement>('[tabindex="0"]')!.focus()
  }, [current])

  const onKeyDown = (event: KeyboardEvent) => {
    const target = steps[event.key]?.(current)
    if (!target) return
    event.preventDefault()
    setCurrent(clamp(target, limits))
  }

  return (
    <div
      ref={list}
      role="group"
      aria-label="Calendar"
      className="relative min-h-0 grow scroll-pt-40 overflow-y-auto overscroll-contain"
      onKeyDown={onKeyDown}
    >
      <div className="relative" style={{ height: shown.getTotalSize() }}>
        {shown.getVirtualItems().map(({ key, index, start: top }) => (
          <section
            key={key}
            ref={shown.measureElement}
            data-index={index}
            className="absolute inset-x-0 pb-16"
            style={{ top }}
          >
            <div className="border-t border-line pt-16" />
            <h2 className="medium-16 sticky top-0 mb-16 bg-white px-16 py-8">
              {format(months[index]!, 'MMMM yyyy')}
            </h2>
            <div className="grid grid-cols-7 gap-y-8">
              {daysOf(months[index]!).map(day => (
                <button
                  key={+day}
                  type="button"
                  aria-label={format(day, 'EEEE, d MMMM yyyy')}
                  aria-pressed={day >= chosen.start && day <= chosen.end}
                  disabled={day < limits.start || day > limits.end}
                  tabIndex={isSameDay(day, current) ? 0 : -1}
                  className={`medium-14 min-h-40 w-full max-w-48 justify-self-center ${lookOf(day, chosen, limits)}`}
                  style={{ gridColumnStart: getDay(day) + 1 }}
                  onFocus={() => setCurrent(day)}
                  onClick={() => onDayTapped(day)}
                >
                  {day.getDate()}
                </button>
              ))}
            </div>
          </section>
        ))}
      </div>
    </div>
  )
}

type Days = { start: Date; end: Date }

function lookOf(day: Date, chosen: Days, limits: Days): string {
  if (isSameDay(day, chosen.start) || isSameDay(day, chosen.end)) {
    return 'rounded-6 bg-brand text-white'
  }
  if (day > chosen.start && day < chosen.end) return 'bg-brand-soft'
  if (day < limits.start || day > limits.end) return 'text-muted'
  return ''
}

function daysOf(month: Date): Date[] {
  return eachDayOfInterval({ start: month, end: endOfMonth(month) })
}

const steps: Record<string, ((day: Date) => Date) | undefined> = {
  ArrowLeft: day => addDays(day, -1),
  ArrowRight: day => addDays(day, 1),
  ArrowUp: day => addDays(day, -7),
  ArrowDown: day => addDays(day, 7),
  PageUp: day => addMonths(day, -1),
  PageDown: day => addMonths(day, 1),
}
