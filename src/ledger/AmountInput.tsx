import { FilteredInput, type FilteredInputProps } from '../widgets/FilteredInput'

type AmountInputProps = Omit<FilteredInputProps, 'rule' | 'inputMode' | 'lines'>

/** Takes whole rupees. */
export const AmountInput = (field: AmountInputProps) => (
  <FilteredInput
    inputMode="numeric"
    autoComplete="off"
    maxLength={7}
    rule={text => text.replace(/\D/g, '').replace(/^0+/, '')}
    leading={<span className="text-muted">₹</span>}
    {...field}
  />
)
