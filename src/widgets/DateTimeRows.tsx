/*
 * Shows the picked moment, or both ends of a range, as rows with a date and a time. The date is
 * only there to be read, while the time is a button that opens a sheet to change it. The chosen
 * time travels back through the row, which adds the end it belongs to. Nothing is kept here, so a
 * row changes only when a new `picked` comes down.
 */
import { format } from 'date-fns'
import { CalendarDays, Clock } from 'lucide-react'
import { useNavigator } from '../toolkit/navigator'
import type { PickedDates } from './pickedDates'
import { showTransparentBottomSheet } from './showTransparentBottomSheet'
import { TimePickerSheet } from './TimePickerSheet'

export type TimeSheetHooks = {
  /** Gets each time that is set on the wheels, on the present day. */
  onTimePicked?: (time: Date) => void
  onTimeSheetClosed?: () => void
  /**
   * Comes before the sheet is opened.
   */
  onTimeBoxTapped?: () => void
}

type DateTimeRowsProps = {
  picked: PickedDates
  rangeMode: boolean
  onPicked: (end: 'from' | 'to', time: Date) => void
  hooks: TimeSheetHooks
}

export function DateTimeRows({ picked, rangeMode, onPicked, hooks }: DateTimeRowsProps) {
  // A plain function and not a component: a component made anew in each render would count as
  // another type, and React would mount its rows again each time.
  const row = (end: 'from' | 'to', label?: string) => (
    <DateTimeRow
      label={label}
      moment={picked[end]}
      onPicked={time => onPicked(end, time)}
      hooks={hooks}
    />
  )
  return (
    <div className="flex shrink-0 flex-col gap-12 px-16 pb-16">
      {row('from', rangeMode ? 'From:' : undefined)}
      {rangeMode && row('to', 'To:')}
    </div>
  )
}

type DateTimeRowProps = {
  label?: string
  moment: Date
  onPicked: (time: Date) => void
  hooks: TimeSheetHooks
}

function DateTimeRow({ label, moment, onPicked, hooks }: DateTimeRowProps) {
  const navigator = useNavigator()
  // Twelve hours with a leading zero: 15:30 reads "03:30 PM" and 0:05 reads "12:05 AM".
  const time = format(moment, 'hh:mm a')
  const editTime = () => {
    hooks.onTimeBoxTapped?.()
    showTransparentBottomSheet(
      navigator,
      <TimePickerSheet
        time={moment}
        onTimeChosen={onPicked}
        onChange={hooks.onTimePicked}
        onClose={hooks.onTimeSheetClosed}
      />,
    )
  }
  return (
    <div className="medium-14 flex flex-wrap items-center gap-x-12 gap-y-4">
      {label && <span className="w-70 shrink-0 max-[350px]:w-50">{label}</span>}
      <div className="flex grow gap-12 whitespace-nowrap">
        <div className={box}>
          {format(moment, 'dd MMM, yy')}
          <CalendarDays size={16} aria-hidden />
        </div>
        <button
          type="button"
          aria-label={`${label ?? ''} ${time}, edit time`.trim()}
          className={box}
          onClick={editTime}
        >
          {time}
          <Clock size={16} aria-hidden />
        </button>
      </div>
    </div>
  )
}

/**
 * A basis of zero with equal growth gives the date and the time the same width, whatever their
 * texts.
 */
const box =
  'flex min-h-40 grow basis-0 items-center justify-between gap-8 rounded-4 border border-line px-8 text-left'
