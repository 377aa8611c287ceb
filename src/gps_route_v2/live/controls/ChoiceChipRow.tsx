type ChoiceProps = {
  options: readonly string[]
  /** Index of the chosen option, if any. */
  selected?: number
  onSelect: (index: number) => void
}

/** One choice of several, side by side. */
export function ChoiceChipRow(choice: ChoiceProps) {
  return (
    <Choice
      className="no-scrollbar flex gap-8 overflow-x-auto whitespace-nowrap *:min-h-42"
      {...choice}
    />
  )
}

/** One choice of many, three a row. */
export function ChoiceGrid(choice: ChoiceProps) {
  return <Choice className="grid grid-cols-3 gap-16 *:min-h-46" {...choice} />
}

function Choice({ options, selected, onSelect, className }: ChoiceProps & { className: string }) {
  return (
    <div role="group" className={className}>
      {options.map((option, i) => (
        <button
          key={option}
          type="button"
          aria-pressed={i === selected}
          className="option-tile medium-14 grow px-12 aria-pressed:text-brand"
          onClick={() => onSelect(i)}
        >
          {option}
        </button>
      ))}
    </div>
  )
}
