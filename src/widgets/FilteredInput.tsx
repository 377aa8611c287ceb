import {
  type ComponentProps,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'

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
 * A text input with rules. The field itself holds the shown text: an owner that answers late never
 * takes letters back, and a word that an Android keyboard is composing stays as it is.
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
  ...attributes
}: FilteredInputProps) {
  const input = useRef<HTMLInputElement>(null)
  useImperativeHandle(ref, () => input.current!)
  const reported = useRef([value]) // what the owner has, and what it has yet to answer
  useLayoutEffect(() => {
    const answered = reported.current.indexOf(value)
    if (answered >= 0) reported.current.splice(0, answered)
    else {
      reported.current = [value]
      input.current!.value = value
    }
  }, [value])

  const allowed = (text: string) => [...rule(text)].slice(0, maxLength).join('')
  const take = (composing: boolean) => {
    const field = input.current!
    const typed = field.value
    const text = allowed(typed)
    if (!composing && text !== typed) {
      const at = field.selectionStart!
      // The rule may drop characters on either side, or add some, such as the commas of a price.
      const caret = Math.max(allowed(typed.slice(0, at)).length, text.length - typed.length + at)
      field.value = text
      field.setSelectionRange(caret, caret)
    }
    if (text === reported.current.at(-1)) return
    reported.current.push(text)
    onChanged?.(text)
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
