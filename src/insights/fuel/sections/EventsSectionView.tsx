/*
 * Shows the events of one month below a button that names it. The button opens the month picker,
 * and the picked day is widened to its whole month, which is then reported, stored and loaded. A
 * retry asks for the stored period again.
 */
import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import { colourOf } from '../../../widgets/serverDriven'
import { FuelGuardTracker } from '../fuelTracker'
import { monthName, thisMonth, wholeMonth } from '../reportDates'
import { showMonthPicker } from './MonthPickerSheet'
import { SectionDataView } from './SectionDataView'
import { type SectionProps, useSectionData } from './sectionData'

/** What happened in one month, this one at first. */
export function EventsSectionView({ section, screen }: SectionProps) {
  const navigator = useNavigator()
  // Passed as a function, so React calls it for the first state only. This period ends at the
  // moment of opening, whereas a picked month runs to its last second.
  const [period, setPeriod] = useState(thisMonth)
  const { state, load } = useSectionData(section, period)

  async function changeMonth() {
    FuelGuardTracker.trackSelectMonthTap(screen)
    const month = await showMonthPicker(navigator, screen)
    // Without a month nothing is loaded; only the tap has been reported.
    if (!month) return
    const picked = wholeMonth(month)
    FuelGuardTracker.trackMonthSelected(screen, picked)
    setPeriod(picked)
    // Takes picked and not period, which in this call is still the earlier month.
    load(picked)
  }

  return (
    <section
      className="rounded-12 px-16 pt-8 pb-12"
      style={{ background: colourOf(section.style?.color) }}
    >
      <button
        type="button"
        className="medium-12 mt-8 mb-16 flex min-h-44 w-full items-center justify-between rounded-6 border border-brand bg-brand-soft px-8 text-brand"
        onClick={changeMonth}
      >
        {monthName(period.from)}
        <ChevronDown size={20} />
      </button>
      <SectionDataView state={state} components={section.components} onRetry={() => load(period)} />
    </section>
  )
}
