import { CalendarDays } from 'lucide-react'
import type { Ref } from 'react'
import type { DateRange } from '../../core/enums'
import { useChosenInSight } from '../../widgets/useChosenInSight'
import type { QuickRange } from './trackWindow'

const quickRanges: { kind: QuickRange; label: string }[] = [
  { kind: 'TODAY', label: 'Today' },
  { kind: 'YESTERDAY', label: 'Yesterday' },
  { kind: 'MULTI_DAYS', label: 'Last 7 days' },
]

type RangeChipsProps = {
  selected: DateRange
  /** On the chip that opens the calendar. */
  caption: string
  calendarChip?: Ref<HTMLButtonElement>
  onQuickRange: (kind: QuickRange, label: string) => void
  onCalendar: () => void
}

/** The days that a track covers. */
export function RangeChips({
  selected,
  caption,
  calendarChip,
  onQuickRange,
  onCalendar,
}: RangeChipsProps) {
  const row = useChosenInSight(`${selected} ${caption}`)
  return (
    <div
      ref={row}
      role="group"
      aria-label="Days"
      className="no-scrollbar relative flex min-w-0 gap-6 overflow-x-auto px-8 py-8 whitespace-nowrap"
    >
      {quickRanges.map(({ kind, label }) => (
        <button
          key={kind}
          type="button"
          aria-pressed={selected === kind}
          className={chip}
          onClick={() => onQuickRange(kind, label)}
        >
          {label}
        </button>
      ))}
      <button
        ref={calendarChip}
        type="button"
        aria-pressed={selected === 'DATE_RANGE'}
        className={chip}
        onClick={onCalendar}
      >
        {caption}
        <CalendarDays size={16} aria-hidden />
      </button>
    </div>
  )
}

const chip =
  'option-tile regular-14 flex min-h-40 shrink-0 grow items-center justify-center gap-6 px-8 text-dim shadow-floating aria-pressed:font-medium aria-pressed:text-brand'
