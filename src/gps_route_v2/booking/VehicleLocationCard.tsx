import { ChevronDown } from 'lucide-react'
import type { Ref } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { FieldError } from '../../widgets/FieldError'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { useTrackingRoutes } from '../routes'
import { bookingEvents } from './bookingEvents'
import { EscalationBookingController } from './escalationBookingController'
import { EscalationFormCard, FieldLabel } from './formParts'
import { LocationPickerSheet } from './LocationPickerSheet'

/** Where the truck will be. It asks once the time is chosen. */
export function VehicleLocationCard({ ref }: { ref: Ref<HTMLElement> }) {
  const navigator = useNavigator()
  const { open } = useTrackingRoutes()
  const booking = useHolder(EscalationBookingController)
  const { states, state, city, area, error } = useHolderState(booking)
  if (states.status === 'none') return null

  const pickState = () => {
    bookingEvents.stateField()
    showTransparentBottomSheet(navigator, <LocationPickerSheet type="state" />)
  }
  const pickCity = () => {
    bookingEvents.cityField()
    showTransparentBottomSheet(navigator, <LocationPickerSheet type="city" />)
  }
  const pickArea = () => {
    bookingEvents.addressField()
    booking.add({ kind: 'LoadKnownLocations' })
    open('areaScreen', { booking })
  }
  return (
    <EscalationFormCard ref={ref} title="Vehicle Location">
      <FieldLabel text="State" isWrong={error === 'state'} />
      <LocationPickerField
        value={state?.name}
        placeholder="Select which state the vehicle is in"
        isWrong={error === 'state'}
        onTap={pickState}
      />
      {error === 'state' && <FieldError>Please select a state to continue</FieldError>}
      {state && (
        <>
          <FieldLabel text="City" isWrong={error === 'city'} />
          <LocationPickerField
            value={city?.name}
            placeholder="Select which city the vehicle is in"
            isWrong={error === 'city'}
            onTap={pickCity}
          />
          {error === 'city' && <FieldError>Please select a city to continue</FieldError>}
        </>
      )}
      {city && (
        <>
          <FieldLabel text="Area (Optional)" isWrong={false} />
          <LocationPickerField
            value={area}
            placeholder="Select which area the vehicle is in"
            onTap={pickArea}
          />
        </>
      )}
    </EscalationFormCard>
  )
}

type LocationPickerFieldProps = {
  value?: string | null
  placeholder: string
  /** Left out where nothing needs to be chosen. */
  isWrong?: boolean
  onTap: () => void
}

function LocationPickerField({ value, placeholder, isWrong, onTap }: LocationPickerFieldProps) {
  return (
    <AppButton
      className={`min-h-48 w-full justify-between rounded-6 border bg-white px-16 text-left text-ink ${isWrong ? 'border-wrong' : 'border-outline'}`}
      onTap={onTap}
    >
      <span className={`regular-14 min-w-0 truncate ${value ? '' : 'text-muted'}`}>
        {value || placeholder}
      </span>
      {isWrong !== undefined && <ChevronDown size={20} aria-hidden className="shrink-0" />}
    </AppButton>
  )
}
