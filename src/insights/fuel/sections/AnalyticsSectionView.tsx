/*
 * Shows a section whose figures depend on a period picked with chips. A choice passes through
 * choose, which works out the dates, and then show, which stores them, reports them and starts the
 * load; the loader's state in turn drives the figures. The title comes from the same data but is
 * kept in a state of its own.
 */
import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolderListener } from '../../../toolkit/scope'
import { ChoiceChipWrap } from '../../../widgets/ChoiceChips'
import { colourOf } from '../../../widgets/serverDriven'
import type { SectionData } from '../api/reportPage'
import { ReportComponentView } from '../components/ReportComponentView'
import { FuelGuardTracker } from '../fuelTracker'
import { monthName, type ReportPeriod, thisMonth, thisWeek, wholeMonth } from '../reportDates'
import { showMonthPicker } from './MonthPickerSheet'
import { SectionDataView } from './SectionDataView'
import { type SectionProps, useSectionData } from './sectionData'

type PeriodKind = 'this_week' | 'this_month' | 'select_month'

/** Figures and graphs of a week or a month, which the owner chooses. */
export function AnalyticsSectionView({ section, screen }: SectionProps) {
  const navigator = useNavigator()
  // Kind and period share one state, so the selected chip and the dates change in one step.
  // thisWeek() runs at each render, but React keeps only the first result, so the period's end
  // does not creep forward.
  const [chosen, setChosen] = useState({ kind: 'this_week' as PeriodKind, period: thisWeek() })
  // Apart from the chosen period, so that the third chip still names the last picked month after a
  // return to this week.
  const [month, setMonth] = useState<Date>()
  const { loader, state, load } = useSectionData(section, chosen.period)
  // The order counts: the first component is the title and the rest are figures. An empty list
  // leaves title undefined, and then not even its blank line is drawn.
  const [title, ...figures] = section.components
  /** The title stays while another period loads. */
  const [titleData, setTitleData] = useState<SectionData>()
  // A failed load passes by here as well and leaves the earlier title in place.
  useHolderListener(loader, next => {
    if (next.kind === 'SectionDataLoaded') setTitleData(next.data)
  })

  function show(kind: PeriodKind, period: ReportPeriod) {
    setChosen({ kind, period })
    FuelGuardTracker.trackAnalyticsCta(screen, kind, period)
    // The period is handed over directly, because chosen still holds the old one until the next
    // render.
    load(period)
  }

  async function choose(kind: PeriodKind) {
    if (kind === 'this_week') return show(kind, thisWeek())
    if (kind === 'this_month') return show(kind, thisMonth())
    const picked = await showMonthPicker(navigator, screen)
    // Nothing has been stored up to here, so leaving the picker without a month keeps the chip,
    // the dates and the figures as they were.
    if (!picked) return
    const period = wholeMonth(picked)
    // A picked month is told twice: here as the month, and in show as the choice of the chip.
    FuelGuardTracker.trackMonthSelected(screen, period)
    setMonth(picked)
    show(kind, period)
  }

  return (
    <section className="rounded-12" style={{ background: colourOf(section.style?.color) }}>
      {title && titleData ? (
        <ReportComponentView component={title} data={titleData} />
      ) : (
        title && <p className="semiBold-16">&nbsp;</p> // as high as a line of it
      )}
      <div className="mt-8 rounded-12 border border-edge bg-white p-16">
        <ChoiceChipWrap
          label="Period"
          options={[
            { key: 'this_week', label: 'This week' },
            { key: 'this_month', label: 'This month' },
            {
              key: 'select_month',
              label: (
                <>
                  {month ? monthName(month) : 'Select month'} <ChevronDown size={18} />
                </>
              ),
            },
          ]}
          selected={chosen.kind}
          onSelect={choose}
          className="mb-24 *:px-8 *:text-[12px]"
        />
        <SectionDataView state={state} components={figures} onRetry={() => load(chosen.period)} />
      </div>
    </section>
  )
}
