import {
  type ComponentProps,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { useDebounced } from './useDebounced'

export type FilteredInputProps = Omit<
  ComponentProps<'input'>,
  'type' | 'value' | 'defaultValue' | 'onChange' | 'onInput' | 'ref'
> & {
  ref?: Ref<HTMLInputElement>
  value: string
  onChanged?: (text: string) => void
  /** What becomes of a typed text: `text => text.replace(/\D/g, '')` keeps the digits. */
  rule?: (text: string) => string
  leading?: ReactNode
  trailing?: ReactNode
  /** Lines in sight; more than one makes a text box that takes line breaks. */
  lines?: number
}

/**
 * A text input with rules that shows what its owner holds. While the owner answers to what was typed,
 * it takes no letters back, and a word that an Android keyboard is composing stays as it is.
 */
export function FilteredInput({
  ref,
  value,
  onChanged,
  rule = text => text,
  maxLength,
  leading,
  trailing,
  lines = 1,
  className = '',
  autoFocus,
  ...attributes
}: FilteredInputProps) {
  const input = useRef<HTMLInputElement>(null)
  useImperativeHandle(ref, () => input.current!)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only as it appears
  useLayoutEffect(() => {
    if (autoFocus) input.current!.focus() // browsers heed the attribute once a page at most
  }, [])
  const told = useRef(value)
  const changes = useRef(0)
  const [answered, setAnswered] = useState(0)
  // Comes after all that the owner has set meanwhile.
  const ownerAnswers = useDebounced(() => setAnswered(changes.current), 0)
  useLayoutEffect(() => {
    if (answered < changes.current || told.current === value) return
    told.current = value
    input.current!.value = value
  }, [value, answered])

  const allowed = (text: string) => [...rule(text)].slice(0, maxLength).join('')
  const take = (composing: boolean) => {
    const field = input.current!
    const typed = field.value
    const text = allowed(typed)
    if (!composing && text !== typed) {
      const caret = placeAfter(allowed(typed.slice(0, field.selectionStart!)), text)
      field.value = text
      field.setSelectionRange(caret, caret)
    }
    changes.current++
    if (text !== told.current) onChanged?.((told.current = text))
    ownerAnswers(undefined)
  }

  const Field = (lines > 1 ? 'textarea' : 'input') as 'input'
  return (
    <div className={`text-field ${className}`}>
      {leading}
      <Field
        ref={input}
        {...attributes}
        {...(lines > 1 && { rows: lines })}
        defaultValue={value}
        onInput={event => take((event.nativeEvent as InputEvent).isComposing)}
        onCompositionEnd={() => take(false)}
      />
      {trailing}
    </div>
  )
}

/** Behind as many characters as the start has; the commas of a price may have moved. */
function placeAfter(start: string, text: string): number {
  let left = start.replaceAll(',', '').length
  let place = 0
  while (left > 0 && place < text.length) if (text[place++] !== ',') left--
  return place
}
