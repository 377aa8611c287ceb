import { useRef } from 'react'
import { formatIndianNumber } from '../../../core/formats'
import { FilteredInput } from '../../../widgets/FilteredInput'
import { type StepCardProps, StepNextButton } from './StepNextButton'
import { useFocusAtRest } from './useFocusAtRest'
import { useStepText } from './useStepText'

const MOST_DIGITS = 7

/** What the seller asks, in rupees. */
export function PriceStepCard({ listing, isOpen, onNext }: StepCardProps) {
  const stored = listing.state.form.price
  const [text, setText] = useStepText(
    listing,
    'priceSelected',
    stored === null ? '' : formatIndianNumber(stored),
  )
  const field = useRef<HTMLInputElement>(null)
  useFocusAtRest(field, isOpen)
  const price = Number(text.replaceAll(',', ''))
  return (
    <>
      <FilteredInput
        ref={field}
        aria-label="अंदाज़न दाम"
        placeholder="अंदाज़न दाम"
        inputMode="numeric"
        autoComplete="off"
        leading="₹"
        value={text}
        rule={typed => {
          const digits = typed.replace(/\D/g, '').replace(/^0+/, '')
          if (digits.length > MOST_DIGITS) return text
          return digits && formatIndianNumber(Number(digits))
        }}
        onChanged={setText}
      />
      <StepNextButton
        listing={listing}
        step="priceSelected"
        card="price_card"
        fields={text !== '' && { price }}
        onNext={onNext}
      />
    </>
  )
}
