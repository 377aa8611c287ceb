/*
 * Lets the owner choose one moment or a range on a calendar, with rows above it for the times. A
 * single `picked` value holds both ends. A tapped day or a newly set time goes through the
 * functions of `pickedDates`, and `pick` stores what they return and explains a correction if it
 * carries one. The caller hears nothing until Done is tapped, which hands over both ends as they
 * then stand.
 */
import { useState } from 'react'
import { useNavigator } from '../toolkit/navigator'
import { AppButton } from './AppButton'
import { CenteredDialog, DialogButton } from './CenteredDialog'
import { DateTimeRows, type TimeSheetHooks } from './DateTimeRows'
import { initialPick, type PickedDates, pickDay, pickRangeDay, pickTime } from './pickedDates'
import { RangeMonthCalendar } from './RangeMonthCalendar'
import { showSnackBar } from './snackBar'
import { WeekdayHeaderRow } from './WeekdayHeaderRow'

type DateRangePickerSheetProps = TimeSheetHooks & {
  title?: string
  /** Picks a start and an end instead of one moment. */
  rangeMode: boolean
  initialDates: readonly [Date, Date?]
  firstDate: Date
  lastDate: Date
  /** The longest range, counted with its first and its last day. */
  maxRangeDays?: number
  /** Without a chosen end, `to` is the end of the start's day. */
  onApply: (from: Date, to: Date) => void
}

/** Fills the height it is given; the caller closes it. */
export function DateRangePickerSheet({
  title,
  rangeMode,
  initialDates,
  firstDate,
  lastDate,
  maxRangeDays,
  onApply,
  ...timeSheetHooks
}: DateRangePickerSheetProps) {
  const navigator = useNavigator()
  // Reads `initialDates` only as the sheet appears; other dates given later don't replace what has
  // been picked.
  const [picked, setPicked] = useState(() => initialPick(initialDates))

  // Stores the value whether or not it was corrected, so the rows and the calendar already show
  // the result when the message explains it.
  const pick = (next: PickedDates) => {
    setPicked(next)
    if (next.corrected === 'range too long') {
      // The `!` relies on this correction coming only where a limit was given; otherwise the title
      // would say "undefined days".
      navigator.push({ sheet: true, view: <DateLimitNotice days={maxRangeDays!} /> })
    }
    if (next.corrected === 'end before start') {
      showSnackBar('End Time can not be before start time')
    }
  }

  // `picked.to` exists without a range too, so the calendar is given no end then and gets the
  // start alone.
  return (
    <div className="flex h-full flex-col">
      {title && <h2 className="semiBold-16 p-16">{title}</h2>}
      <DateTimeRows
        picked={picked}
        rangeMode={rangeMode}
        onPicked={(end, time) => pick(pickTime(picked, end, time))}
        hooks={timeSheetHooks}
      />
      <WeekdayHeaderRow />
      <RangeMonthCalendar
        firstDate={firstDate}
        lastDate={lastDate}
        start={picked.from}
        end={rangeMode ? picked.to : undefined}
        onDayTapped={day =>
          pick(rangeMode ? pickRangeDay(picked, day, maxRangeDays) : pickDay(picked, day))
        }
      />
      <div className="border-t border-line p-16">
        <PickerDoneButton onTap={() => onApply(picked.from, picked.to)} />
      </div>
    </div>
  )
}

function PickerDoneButton({ onTap }: { onTap: () => void }) {
  return <AppButton.filled label="Done" onTap={onTap} />
}

function DateLimitNotice({ days }: { days: number }) {
  return (
    <CenteredDialog
      title={`Select Date within ${days} days`}
      actions={<DialogButton label="OK" />}
    />
  )
}
