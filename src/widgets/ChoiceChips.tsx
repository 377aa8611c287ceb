import type { ReactNode, Ref } from 'react'
import { useChosenInSight } from './useChosenInSight'

type ChoiceChipsProps<Key extends string | number> = {
  /** The question, for screen readers. */
  label: string
  /** A label may hold an icon beside its text. */
  options: readonly { key: Key; label: ReactNode }[]
  selected?: Key
  /** Also hears a tap on the option that is selected already. */
  onSelect: (key: Key) => void
  className?: string
}

/** One choice of several, side by side; a long row scrolls, and shows the chosen one. */
export function ChoiceChipRow<Key extends string | number>({
  className = '',
  ...choice
}: ChoiceChipsProps<Key>) {
  const row = useChosenInSight(choice.selected)
  return (
    <Chips
      row={row}
      className={`no-scrollbar relative flex gap-8 overflow-x-auto whitespace-nowrap *:min-h-42 *:grow ${className}`}
      {...choice}
    />
  )
}

/** One choice of many, in as many lines as they need. */
export function ChoiceChipWrap<Key extends string | number>({
  className = '',
  ...choice
}: ChoiceChipsProps<Key>) {
  return <Chips className={`flex flex-wrap gap-8 *:min-h-40 ${className}`} {...choice} />
}

/** One choice of many, three a line. */
export function ChoiceGrid<Key extends string | number>(
  choice: Omit<ChoiceChipsProps<Key>, 'className'>,
) {
  return <Chips className="grid grid-cols-3 gap-16 *:min-h-46" {...choice} />
}

function Chips<Key extends string | number>({
  label,
  options,
  selected,
  onSelect,
  className,
  row,
}: ChoiceChipsProps<Key> & { row?: Ref<HTMLDivElement> }) {
  return (
    <div ref={row} role="group" aria-label={label} className={className}>
      {options.map(option => (
        <button
          key={option.key}
          type="button"
          aria-pressed={option.key === selected}
          className="option-tile medium-14 flex items-center justify-center gap-4 px-12 aria-pressed:text-brand"
          onClick={() => onSelect(option.key)}
        >
          {option.label}
        </button>
      ))}
    </div>
  )
}
