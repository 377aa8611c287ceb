/*
 * Sets a time of day on three wheels, for hours, minutes and the half of the day. Each wheel
 * reports an index into its list, and the lists are ordered so that the index is already the
 * number to reckon with. Done joins the three into a moment on the day the picker was opened;
 * until then the caller hears nothing.
 */
import { set } from 'date-fns'
import { useState } from 'react'
import { AppButton } from './AppButton'
import { SnapWheel } from './SnapWheel'

const twoDigits = (_: unknown, i: number) => String(i).padStart(2, '0')
/**
 * The list runs 12, 01, 02 up to 11, so an index equals the hour modulo 12.
 */
const hours = Array.from({ length: 12 }, twoDigits).with(0, '12')
const minutes = Array.from({ length: 60 }, twoDigits)
const halves = ['AM', 'PM']

type EditTimePickerProps = {
  /** The wheels start at its time. */
  time: Date
  /** Gets the new time on the present day. */
  onDone: (moment: Date) => void
}

export function EditTimePicker({ time, onDone }: EditTimePickerProps) {
  // Kept from the opening, so the day doesn't change when the picker stays open past midnight.
  const [opened] = useState(() => new Date())
  const [hour, setHour] = useState(time.getHours() % 12)
  const [minute, setMinute] = useState(time.getMinutes())
  // Also the factor for the afternoon: 15:30 starts at hour 3 and half 1, and Done makes 3 + 12 *
  // 1 = 15 of them. 12 AM gives 0, and 12 PM gives 12.
  const [half, setHalf] = useState(time.getHours() < 12 ? 0 : 1)
  return (
    <div className="flex min-h-full flex-col gap-8 p-16">
      <h2 className="semiBold-16">Edit time</h2>
      <div className="my-auto flex justify-center gap-16">
        <Wheel label="Hours" items={hours} initial={hour} onPick={setHour} />
        <PickerDivider height={200} />
        <Wheel label="Minutes" items={minutes} initial={minute} onPick={setMinute} />
        <PickerDivider height={200} />
        <div className="py-40">
          <SnapWheel
            label="AM or PM"
            items={halves}
            initial={half}
            onPick={setHalf}
            rows={3}
            step={1}
            width={48}
          />
        </div>
      </div>
      <AppButton.filled
        label="Done"
        className="min-h-40"
        onTap={() =>
          onDone(set(opened, { hours: hour + 12 * half, minutes: minute, milliseconds: 0 }))
        }
      />
    </div>
  )
}

type WheelProps = {
  label: string
  items: readonly string[]
  initial: number
  onPick: (index: number) => void
}

function Wheel(wheel: WheelProps) {
  return (
    <div className="flex flex-col items-center">
      <SnapWheel {...wheel} rows={5} step={3} width={40} />
      <span className="regular-12">{wheel.label}</span>
    </div>
  )
}

function PickerDivider({ height }: { height: number }) {
  return <div className="w-2 bg-line" style={{ height }} />
}
