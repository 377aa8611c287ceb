import { useRef, useState } from 'react'
import { formatIndianNumber } from '../../../core/formats'
import { FilteredInput } from '../../../widgets/FilteredInput'
import { reopenStep, type StepCardProps, StepNextButton } from './StepNextButton'
import { useFocusAtRest } from './useFocusAtRest'

const MOST_DIGITS = 7

/** What the seller asks, in rupees. */
export function PriceStepCard({ listing, isOpen, onNext }: StepCardProps) {
  const [text, setText] = useState(() => {
    const { price } = listing.state.form
    return price === null ? '' : formatIndianNumber(price)
  })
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
        onChanged={text => {
          setText(text)
          reopenStep(listing, 'priceSelected')
        }}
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
