/*
 * Lets the owner mark a day or a range in a dialog and closes it with the result. Taps, long
 * presses and quick ranges all end in picked and focused, and the calendar is drawn from these
 * two. Nothing reaches the opener until the button closes the page with the chosen days.
 */
import { startOfToday } from 'date-fns'
import { useState } from 'react'
import { usePage } from '../../toolkit/navigator'
import { AppButton } from '../../widgets/AppButton'
import { CenteredDialog } from '../../widgets/CenteredDialog'
import { ChoiceChipRow } from '../../widgets/ChoiceChips'
import { type DayRange, LedgerDates } from './ledgerDates'
import { MonthCalendar, spareWeeks } from './MonthCalendar'
import { chosenRange, openingDays, pressDay, tapDay } from './pickedDays'

/** Closes with the chosen days. */
export function SetDateScreen({ isRange, dates }: { isRange: boolean; dates: DayRange }) {
  const page = usePage<DayRange>()
  // Computed once per opening, so the chips and the window keep the days they opened with even if
  // midnight passes meanwhile.
  const [quickRanges] = useState(() => LedgerDates.quickRanges())
  const [window] = useState(() => LedgerDates.window())
  const [quick, setQuick] = useState<string>()
  const [focused, setFocused] = useState(startOfToday)
  const [picked, setPicked] = useState(() => openingDays(isRange ? 'a range' : 'a day', dates))
  // Holds the answer when one day is wanted: a long press on the 7th and a tap on the 9th mark 7
  // to 9 in picked, yet the 9th alone is returned.
  const [tapped, setTapped] = useState(dates.start)
  /** A long press can mark a range also where only one day is wanted. */
  const chosen = isRange ? chosenRange(picked) : { start: tapped, end: tapped }

  function pick(day: Date, change: typeof tapDay) {
    setFocused(day)
    setTapped(day)
    setPicked(change(picked, day))
  }

  // The label comes from chips built from the same list, so find has a match. Focusing end turns
  // the calendar to the latest month of the range.
  function applyQuickRange(label: string) {
    const { start, end } = quickRanges.find(range => range.label === label)!
    setQuick(label)
    setFocused(end)
    setPicked({ ...picked, start, end, selected: undefined })
  }
  return (
    <CenteredDialog title="Set Date" spare={spareWeeks(focused)}>
      <div className="-mx-8 flex flex-col gap-12">
        {isRange && (
          <ChoiceChipRow
            label="Quick ranges"
            options={quickRanges.map(({ label }) => ({ key: label, label }))}
            selected={quick}
            onSelect={applyQuickRange}
            className="*:text-brand"
          />
        )}
        <MonthCalendar
          window={window}
          focused={focused}
          onFocused={setFocused}
          picked={picked}
          onDayTapped={day => pick(day, tapDay)}
          onDayLongPressed={day => pick(day, pressDay)}
        />
        <AppButton.filled
          label="Set Date"
          onTap={chosen && (() => page.close({ label: quick ?? dates.label, ...chosen }))}
        />
      </div>
    </CenteredDialog>
  )
}
