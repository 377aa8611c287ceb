import { FilteredInput, type FilteredInputProps } from './FilteredInput'
import { useDebounced } from './useDebounced'

/** Hands changes that come in one go to its owner as one, with the last text. */
export function DebouncedTextField({ onChanged, ...field }: FilteredInputProps) {
  return (
    <FilteredInput {...field} onChanged={useDebounced((text: string) => onChanged?.(text), 0)} />
  )
}
