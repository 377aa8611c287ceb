/*
 * Shows a time picker in a bottom sheet and closes the page once a time is chosen.
 */
import { usePage } from '../toolkit/navigator'
import { CloseableBottomSheet } from './CloseableBottomSheet'
import { EditTimePicker } from './EditTimePicker'

type TimePickerSheetProps = {
  time: Date
  onTimeChosen: (moment: Date) => void
  onChange?: (moment: Date) => void
  onClose?: () => void
}

export function TimePickerSheet({ time, onTimeChosen, onChange, onClose }: TimePickerSheetProps) {
  const page = usePage()
  return (
    <CloseableBottomSheet onClose={onClose}>
      <div className="h-360">
        <EditTimePicker
          time={time}
          onDone={moment => {
            // Both callbacks get the same moment, `onTimeChosen` first, and the page closes after
            // them; if one throws, it stays open.
            onTimeChosen(moment)
            onChange?.(moment)
            page.close()
          }}
        />
      </div>
    </CloseableBottomSheet>
  )
}
