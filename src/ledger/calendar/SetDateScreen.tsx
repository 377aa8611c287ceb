import { startOfToday } from 'date-fns'
import { useState } from 'react'
import { usePage } from '../../toolkit/navigator'
import { AppButton } from '../../widgets/AppButton'
import { CenteredDialog } from '../../widgets/CenteredDialog'
import { ChoiceChipRow } from '../../widgets/ChoiceChips'
import { type DayRange, LedgerDates } from './ledgerDates'
import { MonthCalendar } from './MonthCalendar'
import { chosenRange, openingDays, pressDay, tapDay } from './pickedDays'

/** Closes with the chosen days. */
export function SetDateScreen({ isRange, dates }: { isRange: boolean; dates: DayRange }) {
  const page = usePage<DayRange>()
  const [quickRanges] = useState(() => LedgerDates.quickRanges())
  const [window] = useState(() => LedgerDates.window())
  const [quick, setQuick] = useState<string>()
  const [focused, setFocused] = useState(startOfToday)
  const [picked, setPicked] = useState(() => openingDays(isRange ? 'a range' : 'a day', dates))
  const chosen = chosenRange(picked)

  function applyQuickRange(label: string) {
    const { start, end } = quickRanges.find(range => range.label === label)!
    setQuick(label)
    setFocused(end)
    setPicked({ ...picked, start, end, selected: undefined })
  }
  return (
    <CenteredDialog title="Set Date">
      <div className="-mx-16 flex flex-col gap-12">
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
          onDayTapped={day => {
            setFocused(day)
            setPicked(tapDay(picked, day))
          }}
          onDayLongPressed={day => {
            setFocused(day)
            setPicked(pressDay(picked, day))
          }}
        />
        <AppButton.filled label="Set Date" onTap={chosen && (() => page.close(chosen))} />
      </div>
    </CenteredDialog>
  )
}
