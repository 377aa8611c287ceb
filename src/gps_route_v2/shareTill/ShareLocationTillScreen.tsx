import { useState } from 'react'
import { NativeAppChannel } from '../../core/hostRequest'
import { useBackKey, usePage } from '../../toolkit/navigator'
import { AppBar } from '../../widgets/AppBar'
import { DateRangePickerSheet } from '../../widgets/DateRangePickerSheet'
import { DateTimeHelper } from '../../widgets/dateTimeHelper'
import { PageFrame } from '../../widgets/PageFrame'
import { showSnackBar } from '../../widgets/snackBar'

/** The owner picks until when the truck's live location stays shared. */
export function ShareLocationTillScreen() {
  const page = usePage()
  const [startTime] = useState(() => new Date())
  const leaveWith = (moment: Date | null) => {
    sendCalendarChoice(moment)
    page.close()
  }
  const apply = (moment: Date) => {
    if (moment.getTime() > Date.now()) leaveWith(moment)
    else showSnackBar('Please select a time that is still to come')
  }
  useBackKey(() => leaveWith(null))
  const endOfToday = DateTimeHelper.endOfDay(startTime)
  return (
    <PageFrame
      appBar={
        <AppBar
          title={<span className="bold-18">Share truck location till</span>}
          className="min-h-64 bg-white"
          onBack={() => leaveWith(null)}
        />
      }
    >
      <div className="mx-auto h-full max-w-480 pt-16">
        <DateRangePickerSheet
          rangeMode={false}
          initialDates={[endOfToday]}
          firstDate={endOfToday}
          lastDate={new Date(startTime.getFullYear() + 20, 0, 1)}
          onApply={apply}
        />
      </div>
    </PageFrame>
  )
}

/** The host gets the moment as a JSON text of its milliseconds, or "null". */
function sendCalendarChoice(moment: Date | null): void {
  NativeAppChannel.invoke(
    'SEND_CALENDAR_REQUIRED_DATA',
    JSON.stringify(moment?.getTime() ?? null),
  ).catch(() => {}) // the module closes all the same
}
