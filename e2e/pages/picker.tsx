/*
 * Mounts a small browser page on which the date range sheet can be opened and its answer read. The
 * button puts the sheet on the navigator. Applying a range sends both moments as text to the state
 * of the page beneath, which shows them in its output, and then the sheet closes.
 */
import '../../src/styles.css'
import { addMonths, startOfMonth } from 'date-fns'
import { useState } from 'react'
import { ModulePages } from '../../src/toolkit/ModulePages'
import { ModuleHost } from '../../src/toolkit/moduleHost'
import { useNavigator, usePage } from '../../src/toolkit/navigator'
import { CloseableBottomSheet } from '../../src/widgets/CloseableBottomSheet'
import { DateRangePickerSheet } from '../../src/widgets/DateRangePickerSheet'
import { DateTimeHelper } from '../../src/widgets/dateTimeHelper'
import { showTransparentBottomSheet } from '../../src/widgets/showTransparentBottomSheet'

/** A page that opens the picker in its range mode, as the history of a truck does. */
function RangePage() {
  const navigator = useNavigator()
  const [range, setRange] = useState('')
  return (
    <main className="p-16">
      <button
        type="button"
        onClick={() => showTransparentBottomSheet(navigator, <RangeSheet onApply={setRange} />)}
      >
        Date range
      </button>
      <output className="block">{range}</output>
    </main>
  )
}

/**
 * On 15 May 2024 the sheet offers 1 December 2023 (five months back, then the first of that month)
 * up to 15 May, and starts with that one day chosen from its first to its last moment.
 */
function RangeSheet({ onApply }: { onApply: (range: string) => void }) {
  const page = usePage()
  const now = new Date()
  return (
    <CloseableBottomSheet>
      <div className="h-[80vh]">
        <DateRangePickerSheet
          title="Date Range"
          rangeMode
          initialDates={[DateTimeHelper.startOfDay(now), DateTimeHelper.endOfDay(now)]}
          firstDate={startOfMonth(addMonths(now, -5))}
          lastDate={DateTimeHelper.startOfDay(now)}
          maxRangeDays={30}
          onApply={(from, to) => {
            onApply(`${from.toLocaleString('en-GB')} – ${to.toLocaleString('en-GB')}`)
            // The page comes from usePage inside the sheet, so this closes the sheet and leaves
            // the page with the button.
            page.close()
          }}
        />
      </div>
    </CloseableBottomSheet>
  )
}

const host = new ModuleHost(document.getElementById('app')!, {
  leave: () => {},
  waiting: null,
  failed: () => 'failed',
})
void host.open(async () => <ModulePages first={{ view: <RangePage /> }} />)
