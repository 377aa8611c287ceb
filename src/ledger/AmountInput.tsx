import { useState } from 'react'
import { FilteredInput, type FilteredInputProps } from '../widgets/FilteredInput'

type AmountInputProps = Omit<FilteredInputProps, 'rule' | 'inputMode' | 'lines'>

/** Takes whole rupees. A point that is typed stays in sight: whatever follows it is no part of them. */
export function AmountInput({ value, onChanged, ...field }: AmountInputProps) {
  const [typed, setTyped] = useState('')
  return (
    <FilteredInput
      inputMode="numeric"
      autoComplete="off"
      maxLength={7}
      rule={wholeRupees}
      leading={<span className="text-muted">₹</span>}
      value={typed === `${value}.` ? typed : value}
      onChanged={text => {
        setTyped(text)
        onChanged?.(text.replace('.', ''))
      }}
      onBlur={() => setTyped('')}
      {...field}
    />
  )
}

/** The point in "Rs. 500" is none of the number's. */
function wholeRupees(text: string): string {
  const [rupees = '', ...paise] = text.replace(/[a-z]+\./gi, '').split('.')
  const amount = rupees.replace(/\D/g, '').replace(/^0+/, '')
  return paise.length > 0 ? `${amount}.` : amount
}
