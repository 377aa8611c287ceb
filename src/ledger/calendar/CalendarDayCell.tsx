/*
 * Draws one day of a month's grid as a button and reports taps and long presses with its date.
 * `window` decides whether the day can be chosen, and `picked` decides the range band, the pressed
 * state and the colours. The cell keeps no state of its own.
 */
import { isSameDay, isSameMonth, isToday } from 'date-fns'
import type { DayRange } from './ledgerDates'
import type { DayTaps } from './MonthCalendar'
import type { PickedDays } from './pickedDays'

type CalendarDayCellProps = DayTaps & {
  day: Date
  month: Date
  window: DayRange
  picked: PickedDays
}

export function CalendarDayCell(cell: CalendarDayCellProps) {
  const { day, window, picked, onDayTapped, onDayLongPressed } = cell
  const { start, end } = picked
  // Needs both ends, so a start alone draws no band. Dates compare to the millisecond here, so a
  // `start` later than the day's own time would leave out the first day.
  const isInRange = !!start && !!end && day >= start && day <= end
  const isPicked = [start, end, picked.selected].some(picked => picked && isSameDay(day, picked))
  return (
    <button
      type="button"
      aria-label={day.toLocaleDateString('en-US', { dateStyle: 'full' })}
      aria-pressed={isPicked || isInRange}
      disabled={day < window.start || day > window.end}
      className="medium-14 relative flex items-center justify-center disabled:cursor-default"
      onClick={() => onDayTapped(day)}
      onContextMenu={event => {
        // Keeps the browser's own menu from opening on a long press or right click.
        event.preventDefault()
        onDayLongPressed(day)
      }}
    >
      {isInRange && (
        <span
          className="absolute inset-y-8 bg-[#bbddff]"
          style={{
            left: isSameDay(day, start) ? '50%' : 0,
            right: isSameDay(day, end) ? '50%' : 0,
          }}
        />
      )}
      <span
        className={`relative flex size-[min(100%,36px)] items-center justify-center rounded-6 border transition-colors duration-250 ${lookOf(cell, isInRange)}`}
      >
        {day.getDate()}
      </span>
    </button>
  )
}

function lookOf({ day, month, window, picked }: CalendarDayCellProps, isInRange: boolean): string {
  const is = (other?: Date) => !!other && isSameDay(day, other)
  // The first match wins: a day outside the window stays faint even when it is picked, and the
  // ends of a range keep their bold look although they are in range too.
  if (day < window.start || day > window.end) return 'border-white text-faint'
  if (is(picked.selected)) return 'border-brand bg-brand font-bold text-white'
  if (is(picked.start) || is(picked.end)) return 'border-brand bg-brand-soft font-bold text-brand'
  // Comes before the month check, so 1 June inside a picked range isn't faint in the grid for May.
  if (isToday(day) || isInRange) return 'border-transparent'
  if (!isSameMonth(day, month)) return 'border-transparent text-faint'
  return 'border-brand-soft'
}
