import { useState } from 'react'
import { FilteredInput, type FilteredInputProps } from '../widgets/FilteredInput'

type AmountInputProps = Omit<FilteredInputProps, 'rule' | 'inputMode' | 'lines'>

/** Takes whole rupees. A point that is typed stays in sight: whatever follows it is no part of them. */
export function AmountInput({ value, onChanged, ...field }: AmountInputProps) {
  const [hasPoint, setPoint] = useState(false)
  return (
    <FilteredInput
      inputMode="numeric"
      autoComplete="off"
      maxLength={7}
      rule={wholeRupees}
      leading={<span className="text-muted">₹</span>}
      value={hasPoint ? `${value}.` : value}
      onChanged={text => {
        setPoint(text.endsWith('.'))
        onChanged?.(text.replace('.', ''))
      }}
      onBlur={() => setPoint(false)}
      {...field}
    />
  )
}

/** The point in "Rs. 500" or "रु. 500" is none of the number's. */
function wholeRupees(text: string): string {
  const [rupees = '', ...paise] = text.replace(/[^\s\d.,]+\./g, '').split('.')
  const amount = rupees.replace(/\D/g, '').replace(/^0+/, '')
  return paise.length > 0 ? `${amount}.` : amount
}
