/*
 * Draws a text input with its label above and its fault below; the text and the judgement of it
 * stay with the parent.
 */
import { useId } from 'react'
import { FilteredInput } from '../../../widgets/FilteredInput'
import { FieldError } from './FieldError'

type LabelledFieldProps = {
  label: string
  value: string
  onChanged: (text: string) => void
  /** What is wrong with the text, if anything. */
  error: string
  placeholder?: string
  maxLength?: number
}

export function LabelledField({ label, error, ...field }: LabelledFieldProps) {
  // Ties the label to its input, so a tap on the label focuses the field; useId keeps two fields
  // on one page from sharing an id.
  const id = useId()
  return (
    <div className="p-16">
      <label htmlFor={id} className={`medium-14 mb-8 block ${error ? 'text-danger' : ''}`}>
        {label}
      </label>
      <FilteredInput
        id={id}
        aria-invalid={error !== ''}
        autoComplete="off"
        enterKeyHint="done"
        className="focus-within:border-ink"
        {...field}
      />
      {error && <FieldError className="text-right">{error}</FieldError>}
    </div>
  )
}
