/*
 * Lets the owner pick one of the latest months in a bottom sheet and hands it back as the result
 * of the page. showMonthPicker opens the sheet and returns its promise; inside, a tap on a row
 * only stores the choice, and the button closes the page with it. The view and the close of the
 * sheet are tracked with the screen name that the caller passes.
 */
import { useState } from 'react'
import { type PageOpener, usePage } from '../../../toolkit/navigator'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { RadioGroup, RadioRow } from '../../../widgets/choiceRows'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { FuelGuardTracker } from '../fuelTracker'
import { latestMonths, monthName } from '../reportDates'

/** The first day of the month that the owner chooses; none when he closes the sheet. */
export function showMonthPicker(
  navigator: PageOpener,
  screen: string | null | undefined,
): Promise<Date | undefined> {
  return showTransparentBottomSheet<Date>(navigator, <MonthPickerSheet screen={screen} />).result
}

function MonthPickerSheet({ screen }: { screen: string | null | undefined }) {
  const page = usePage<Date>()
  // Passing the function itself makes React call it once and keep the list, so the Date objects
  // stay the same between renders. The rows depend on that: `month === chosen` compares objects,
  // and a freshly built list would leave no row marked.
  const [months] = useState(latestMonths)
  const [chosen, setChosen] = useState<Date>()
  useOpened(() => FuelGuardTracker.trackMonthSheetView(screen))
  return (
    <CloseableBottomSheet onClose={() => FuelGuardTracker.trackMonthSheetClose(screen)}>
      <div className="p-16">
        <h2 className="medium-14 border-b border-line py-8">Select Month</h2>
        <RadioGroup label="Months" className="my-8">
          {months.map(month => (
            <RadioRow
              key={month.getTime()}
              chosen={month === chosen}
              onChoose={() => setChosen(month)}
            >
              {monthName(month)}
            </RadioRow>
          ))}
        </RadioGroup>
        <AppButton.filled label="Select Month" onTap={chosen && (() => page.close(chosen))} />
      </div>
    </CloseableBottomSheet>
  )
}
