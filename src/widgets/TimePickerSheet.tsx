import { usePage } from '../toolkit/navigator'
import { CloseableBottomSheet } from './CloseableBottomSheet'
import { EditTimePicker } from './EditTimePicker'

type TimePickerSheetProps = {
  onTimeChosen: (moment: Date) => void
  onChange?: (moment: Date) => void
  onClose?: () => void
}

export function TimePickerSheet({ onTimeChosen, onChange, onClose }: TimePickerSheetProps) {
  const page = usePage()
  return (
    <CloseableBottomSheet onClose={onClose}>
      <div className="h-360">
        <EditTimePicker
          onDone={moment => {
            onTimeChosen(moment)
            onChange?.(moment)
            page.close()
          }}
        />
      </div>
    </CloseableBottomSheet>
  )
}
