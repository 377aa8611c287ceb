import { Search, X } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { FilteredInput, type FilteredInputProps } from './FilteredInput'
import { failureWords } from './failureWords'
import { failureText } from './LoadView'
import { useDebounced } from './useDebounced'

type SearchFieldProps = Omit<FilteredInputProps, 'ref' | 'trailing' | 'lines' | 'onChanged'> & {
  onChanged: (text: string) => void
  /** Hears the latest text once typing rests, and "" at once when there is nothing to search. */
  onSearch?: (text: string) => void
  /** Shorter texts, blanks around them left out, search nothing. */
  minLength?: number
  quietMs?: number
}

export function SearchField({
  value,
  onChanged,
  onSearch,
  minLength = 1,
  quietMs = 300,
  leading = <Search size={20} className="shrink-0 text-brand" aria-hidden />,
  ...field
}: SearchFieldProps) {
  const input = useRef<HTMLInputElement>(null)
  const isLongEnough = (text: string) => text.trim().length >= minLength
  const isSearching = useRef(isLongEnough(value))
  const search = (text: string) => {
    if (!text && !isSearching.current) return
    isSearching.current = text !== ''
    onSearch?.(text)
  }
  const searchAtRest = useDebounced((text: string) => {
    if (text === value && isLongEnough(text)) search(text) // unless a suggestion was picked
  }, quietMs)
  const change = (text: string) => {
    onChanged(text)
    if (!isLongEnough(text)) search('')
    searchAtRest(text)
  }
  return (
    <FilteredInput
      ref={input}
      value={value}
      onChanged={change}
      inputMode="search"
      enterKeyHint="search"
      autoComplete="off"
      onKeyDown={({ key, currentTarget }) => {
        // The keyboard would go on covering what was found. Who hears of the leaving may drop the text.
        if (key === 'Enter' && !field.onBlur) currentTarget.blur()
      }}
      leading={leading}
      trailing={
        value && (
          <button
            type="button"
            aria-label="Clear"
            className="app-button-small"
            onClick={() => {
              change('')
              input.current!.focus()
            }}
          >
            <X size={20} />
          </button>
        )
      }
      {...field}
    />
  )
}

type SuggestionListProps<Item> = {
  suggestions: readonly Item[]
  row: (suggestion: Item) => ReactNode
  onPick: (suggestion: Item, index: number) => void
  className?: string
}

/** Rows to pick from, under a field that keeps its keyboard meanwhile. */
export function SuggestionList<Item>({
  suggestions,
  row,
  onPick,
  className = '',
}: SuggestionListProps<Item>) {
  return (
    <ul className={`divide-y divide-line overflow-y-auto ${className}`}>
      {suggestions.map((suggestion, i) => (
        <li key={String(i)}>
          <button
            type="button"
            className="regular-14 min-h-48 w-full px-16 py-8 text-left"
            onMouseDown={event => event.preventDefault()}
            onClick={() => onPick(suggestion, i)}
          >
            {row(suggestion)}
          </button>
        </li>
      ))}
    </ul>
  )
}

/** In place of the suggestions: a search that failed, and another try. */
export function SuggestionFailure({ failure, onRetry }: { failure: unknown; onRetry: () => void }) {
  return (
    <SuggestionList
      suggestions={[failureText(failure)]}
      row={text => (
        <>
          {text} <b className="text-brand">{failureWords.retry}</b>
        </>
      )}
      onPick={onRetry}
    />
  )
}
