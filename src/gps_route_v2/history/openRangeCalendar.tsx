import { startOfMonth, subMonths } from 'date-fns'
import type { PageOpener } from '../../toolkit/navigator'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { DateRangePickerSheet } from '../../widgets/DateRangePickerSheet'
import { DateTimeHelper } from '../../widgets/dateTimeHelper'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { type TrackScreen, windowEvents } from './historyEvents'
import type { TrackWindow } from './trackWindow'

const LONGEST_DAYS = 30
const MONTHS_BACK = 5

/** The owner picks up to thirty days. `onApply` also gets the time when he began to. */
export function openRangeCalendar(
  navigator: PageOpener,
  screen: TrackScreen,
  onApply: (picked: TrackWindow, openedAt: Date) => void,
): void {
  const events = windowEvents(screen)
  const now = new Date()
  const today = DateTimeHelper.startOfDay(now)
  events.calendarOpened()
  const sheet = showTransparentBottomSheet(
    navigator,
    <CloseableBottomSheet onClose={events.calendarClosed}>
      <div className="h-[80vh]">
        <DateRangePickerSheet
          title="Date Range"
          rangeMode
          initialDates={[today, DateTimeHelper.endOfDay(now)]}
          firstDate={startOfMonth(subMonths(today, MONTHS_BACK))}
          lastDate={today}
          maxRangeDays={LONGEST_DAYS}
          onApply={(from, to) => {
            sheet.close()
            events.rangeApplied(from, to)
            onApply({ kind: 'DATE_RANGE', from, to }, now)
          }}
          onTimePicked={events.timePicked}
          onTimeSheetClosed={events.timeClosed}
          onTimeBoxTapped={events.timeOpened}
        />
      </div>
    </CloseableBottomSheet>,
  )
}
