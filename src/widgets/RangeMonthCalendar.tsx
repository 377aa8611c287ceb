import {
  addDays,
  addMonths,
  clamp,
  eachDayOfInterval,
  eachMonthOfInterval,
  endOfMonth,
  format,
  getDay,
  getWeeksInMonth,
  isSameDay,
  isSameMonth,
  startOfDay,
} from 'date-fns'
import {
  type KeyboardEvent,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'

/** Pixels with letters of ordinary size, for months that are not drawn. */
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
  const [first, last] = [+limits.start, +limits.end]
  const months = useMemo(() => eachMonthOfInterval({ start: first, end: last }), [first, last])

  /** The one day that the Tab key reaches; from there the arrow keys lead on. */
  const [current, setCurrent] = useState(() => clamp(chosen.start, limits))

  const list = useRef<HTMLDivElement>(null)
  const currentDay = () => list.current!.querySelector<HTMLElement>('[tabindex="0"]')!
  // biome-ignore lint/correctness/useExhaustiveDependencies: only as it opens
  useLayoutEffect(() => {
    const day = currentDay()
    const dayEnd = day.offsetTop + day.offsetHeight + MONTH_GAP
    const ownLine = 1 // falls together with the line above the list
    const top = day.closest('section')!.offsetTop + ownLine
    list.current!.scrollTop = Math.max(top, dayEnd - list.current!.clientHeight)
  }, [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the day is found by its look
  useLayoutEffect(() => {
    if (!list.current!.contains(document.activeElement)) return
    currentDay().focus()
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
      {months.map(month => (
        <Month key={+month} month={month} isDrawn={isSameMonth(month, current)}>
          {day => (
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
          )}
        </Month>
      ))}
    </div>
  )
}

type MonthProps = {
  month: Date
  /** Otherwise it is drawn near what the owner sees: the list may be twenty years long. */
  isDrawn: boolean
  children: (day: Date) => ReactNode
}

function Month({ month, isDrawn, children }: MonthProps) {
  const section = useRef<HTMLElement>(null)
  const [isNear, setNear] = useState(false)
  useEffect(() => {
    const observer = new IntersectionObserver(changes => setNear(changes.at(-1)!.isIntersecting), {
      root: section.current!.parentElement,
      rootMargin: '100%',
    })
    observer.observe(section.current!)
    return () => observer.disconnect()
  }, [])
  if (!isDrawn && !isNear) {
    const height = TITLE_HEIGHT + getWeeksInMonth(month) * WEEK_HEIGHT + MONTH_GAP
    return <section ref={section} style={{ height }} />
  }
  return (
    <section ref={section} className="pb-16">
      <div className="border-t border-line pt-16" />
      <h2 className="medium-16 sticky top-0 mb-16 bg-white px-16 py-8">
        {format(month, 'MMMM yyyy')}
      </h2>
      <div className="grid grid-cols-7 gap-y-8">
        {eachDayOfInterval({ start: month, end: endOfMonth(month) }).map(children)}
      </div>
    </section>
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

const steps: Record<string, ((day: Date) => Date) | undefined> = {
  ArrowLeft: day => addDays(day, -1),
  ArrowRight: day => addDays(day, 1),
  ArrowUp: day => addDays(day, -7),
  ArrowDown: day => addDays(day, 7),
  PageUp: day => addMonths(day, -1),
  PageDown: day => addMonths(day, 1),
}
