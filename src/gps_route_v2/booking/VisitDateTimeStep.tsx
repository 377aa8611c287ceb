/*
 * Draws the form card in which the owner picks a day and then a time for the visit. The choices,
 * the lists and the current error live in the booking controller; this card renders that state and
 * turns taps into events for it. Choosing a dated day makes the controller load the times, so the
 * time part stays hidden until then. An entry without a date stands for a truck that is away and
 * also opens a popup.
 */
import type { ReactNode, Ref } from 'react'
import type { CardStates } from '../../core/enums'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { FieldError } from '../../widgets/FieldError'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import type { VisitDaySlot, VisitTimeSlot } from '../api/escalations'
import { bookingEvents } from './bookingEvents'
import { EscalationBookingController } from './escalationBookingController'
import { EscalationFormCard, FieldLabel, LoadedList } from './formParts'
import { VehicleUnavailablePopup } from './VehicleUnavailablePopup'
import { dateLabel, timeLabel } from './visitTimes'

/** When the installer can meet the truck. */
export function VisitDateTimeStep({ ref }: { ref: Ref<HTMLElement> }) {
  const navigator = useNavigator()
  const booking = useHolder(EscalationBookingController)
  const { days, times, day, time, error } = useHolderState(booking)
  const isWrong = error === 'date' || error === 'time'
  // Full means that no entry has both a date and b set. An empty loaded list counts as full too,
  // and an entry without a date never prevents it. The error under the days is then left out,
  // since there is nothing to select.
  const isFull = days.status === 'loaded' && !days.items.some(({ dt, b }) => dt !== null && b)

  const chooseDay = (chosen: VisitDaySlot) => {
    bookingEvents.day(chosen.dt)
    // Taps on taken days are reported too, but go no further. Choosing the same dated day again is
    // ignored, because the controller would clear the time and load the times anew. The entry
    // without a date passes each time, so that its popup can be opened again.
    if (!chosen.b || (chosen === day && chosen.dt !== null)) return
    booking.add({ kind: 'SelectDaySlot', day: chosen })
    if (chosen.dt === null) showTransparentBottomSheet(navigator, <VehicleUnavailablePopup />)
  }
  const chooseTime = (chosen: VisitTimeSlot) => {
    bookingEvents.time(chosen.s)
    // A taken time is only reported, like a taken day, and tapping the selected one again changes
    // nothing.
    if (chosen.b && chosen !== time) booking.add({ kind: 'SelectTimeSlot', time: chosen })
  }
  return (
    <EscalationFormCard
      ref={ref}
      title={
        <span className={isWrong ? 'text-wrong' : undefined}>When is your vehicle available?</span>
      }
    >
      <p className="regular-14 mt-4 mb-16 text-grey">
        Installer will visit on this date. Vehicle should not be in maintenance/loading at that
        time.
      </p>
      <LoadedList list={days} name="The days" onRetry={() => booking.add({ kind: 'LoadDaySlots' })}>
        {isFull && <p className="regular-14">No day is left for a visit</p>}
        <Chips label="Day">
          {days.items.map((slot, i) => (
            <SlotChip
              key={slot.dt ?? `none ${i}`}
              look={slot === day ? 'selected' : slot.cardState}
              onTap={() => chooseDay(slot)}
            >
              {slot.d && (
                <span className="medium-14 whitespace-pre-line">
                  {slot.d.replace('available', 'available\n').trim()}
                </span>
              )}
              {slot.dt !== null && <span className="regular-14">{dateLabel(slot.dt)}</span>}
            </SlotChip>
          ))}
        </Chips>
      </LoadedList>
      {error === 'date' && !isFull && <FieldError>Please select a date to continue</FieldError>}

      {times.status !== 'none' && <FieldLabel text="Select Time" isWrong={error === 'time'} />}
      <LoadedList
        list={times}
        name="The times"
        onRetry={() => booking.add({ kind: 'LoadTimeSlots' })}
      >
        {times.items.length === 0 && <p className="regular-14">No time is left on this day</p>}
        <Chips label="Time">
          {times.items.map(slot => (
            <SlotChip
              key={slot.s}
              look={slot === time ? 'selected' : slot.cardState}
              onTap={() => chooseTime(slot)}
            >
              <span className="medium-14">{timeLabel(slot)}</span>
            </SlotChip>
          ))}
        </Chips>
      </LoadedList>
      {error === 'time' && <FieldError>Please select a time to continue</FieldError>}
    </EscalationFormCard>
  )
}

/**
 * The negative margin cancels the card's padding of 16 and the inner padding restores it, so chips
 * scroll to the card's edge while the first one still lines up with the text.
 */
const Chips = ({ label, children }: { label: string; children: ReactNode }) => (
  <div
    role="group"
    aria-label={label}
    className="no-scrollbar -mx-16 flex gap-12 overflow-x-auto px-16"
  >
    {children}
  </div>
)

/**
 * The caller decides the look: its current choice is 'selected', and other slots bring their own
 * cardState.
 */
type SlotChipProps = { look: CardStates; onTap: () => void; children: ReactNode }

/** A day or a time; those that are taken say so. */
function SlotChip({ look, onTap, children }: SlotChipProps) {
  // The button is marked with aria-disabled rather than disabled, so a tap on a taken slot still
  // calls onTap. Callers must therefore check the slot themselves, as chooseDay and chooseTime do
  // with b.
  const isTaken = look === 'disabled'
  return (
    <button
      type="button"
      className={`relative flex min-h-80 min-w-96 shrink-0 flex-col items-center justify-center gap-4 overflow-hidden rounded-6 border px-12 text-center ${looks[look]} ${isTaken ? 'pb-20' : ''}`}
      aria-pressed={look === 'selected'}
      aria-disabled={isTaken}
      onClick={onTap}
    >
      {children}
      {isTaken && (
        <span className="regular-12 absolute inset-x-0 bottom-0 bg-line text-dim">Unavailable</span>
      )}
    </button>
  )
}

/**
 * The Record type demands an entry for each card state, so a state added to CardStates fails to
 * compile until it has a look here.
 */
const looks: Record<CardStates, string> = {
  selected: 'border-brand bg-brand-soft text-brand',
  unselected: 'border-outline bg-white text-ink',
  disabled: 'border-outline bg-white text-outline',
}
