import { FilteredInput, type FilteredInputProps } from './FilteredInput'

const LENGTH = 10

type PhoneNumberFieldProps = Omit<
  FilteredInputProps,
  'rule' | 'maxLength' | 'inputMode' | 'type' | 'lines'
>

/** A mobile number without its country code. */
export function PhoneNumberField(field: PhoneNumberFieldProps) {
  return (
    <FilteredInput
      inputMode="numeric"
      autoComplete="off"
      maxLength={LENGTH}
      rule={ownDigits}
      {...field}
    />
  )
}

/** A number with ten digits and more, such as a contact's, without what stands before the last ten. */
export const lastTenDigits = (number: string): string => number.replace(/\D/g, '').slice(-LENGTH)

/** One digit too many was typed, and is refused; more come from a pasted number with its code. */
function ownDigits(text: string): string {
  const digits = text.replace(/\D/g, '').replace(/^0+/, '')
  return digits.length > LENGTH + 1 ? lastTenDigits(digits) : digits
}
