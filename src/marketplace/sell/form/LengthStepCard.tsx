import { useId, useRef } from 'react'
import { FilteredInput } from '../../../widgets/FilteredInput'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { type StepCardProps, StepNextButton } from './StepNextButton'
import { useFocusAtRest } from './useFocusAtRest'
import { useStepText } from './useStepText'

const LONGEST = 50

/** The length of the truck's body, in feet. */
export function LengthStepCard({ listing, isOpen, onNext }: StepCardProps) {
  const { vehicleLength } = listing.state.form
  const [text, setText] = useStepText(listing, 'lengthSelected', String(vehicleLength ?? ''))
  const field = useRef<HTMLInputElement>(null)
  const faultId = useId()
  useFocusAtRest(field, isOpen)
  const isTooLong = Number(text) > LONGEST
  const change = (text: string) => {
    setText(text)
    MarketplaceTracker.trackClick('select_ft', 'vehicle_details_fetching', 'truck_feet_filter', {
      value: text,
    })
  }
  return (
    <>
      <FilteredInput
        ref={field}
        aria-label="अंदाज़न फीट"
        aria-invalid={isTooLong}
        aria-describedby={isTooLong ? faultId : undefined}
        placeholder="अंदाज़न फीट"
        inputMode="numeric"
        autoComplete="off"
        maxLength={9}
        trailing="feet"
        value={text}
        rule={typed => typed.replace(/\D/g, '').replace(/^0+/, '')}
        onChanged={change}
      />
      {isTooLong && (
        <p id={faultId} role="alert" className="medium-14 mt-4 text-danger">
          लंबाई 50 फ़ीट से ज्यादा नहीं हो सकती
        </p>
      )}
      <StepNextButton
        listing={listing}
        step="lengthSelected"
        card="ft_card"
        fields={text !== '' && !isTooLong && { vehicleLength: Number(text) }}
        onNext={onNext}
      />
    </>
  )
}
