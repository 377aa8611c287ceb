import { BookUser } from 'lucide-react'
import type { Ref } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { FieldError } from '../../widgets/FieldError'
import { lastTenDigits, PhoneNumberField } from '../../widgets/PhoneNumberField'
import { pickContactWithPermission } from '../../widgets/pickContactWithPermission'
import { bookingEvents } from './bookingEvents'
import { EscalationBookingController } from './escalationBookingController'
import { EscalationFormCard, FieldLabel } from './formParts'

const LENGTH = 10

/** Who will be with the truck. It asks once the city is chosen. */
export function DriverContactCard({ ref }: { ref: Ref<HTMLElement> }) {
  const navigator = useNavigator()
  const booking = useHolder(EscalationBookingController)
  const { city, driverNumber, error } = useHolderState(booking)
  if (!city) return null

  const enter = (number: string) => booking.add({ kind: 'EnterDriverNumber', number })
  const pick = async () => {
    bookingEvents.contacts()
    const number = lastTenDigits((await pickContactWithPermission(navigator))?.phone ?? '')
    if (number.length === LENGTH) enter(number)
  }
  const isWrong = error === 'driverNumber' && driverNumber.length !== LENGTH
  return (
    <EscalationFormCard ref={ref} title="Driver Contact details">
      <FieldLabel text="Driver’s phone number" isWrong={isWrong} />
      <PhoneNumberField
        value={driverNumber}
        onChanged={enter}
        placeholder="Enter driver’s phone number"
        aria-label="Driver’s phone number"
        aria-invalid={isWrong}
        trailing={
          <AppButton.icon label="Contacts" className="-mr-16 text-brand" onTap={pick}>
            <BookUser size={20} />
          </AppButton.icon>
        }
      />
      {isWrong && <FieldError>Please enter phone number to continue</FieldError>}
    </EscalationFormCard>
  )
}
