import { createContext, type ReactNode, useContext, useId } from 'react'

const GroupContext = createContext<string | undefined>(undefined)

/** Rows of which one can be chosen. `label` is what a screen reader says of them. */
export function RadioGroup({
  label,
  className,
  children,
}: {
  label: string
  className?: string
  children: ReactNode
}) {
  return (
    <div role="radiogroup" aria-label={label} className={className}>
      <GroupContext value={useId()}>{children}</GroupContext>
    </div>
  )
}

type RadioRowProps = {
  chosen: boolean
  /** Left out in rows that only show a choice. */
  onChoose?: () => void
  /** `flex-row-reverse` puts the mark at the end. */
  className?: string
  children: ReactNode
}

/** One row of a `RadioGroup`, which is tapped as a whole. */
export function RadioRow({ chosen, onChoose, className = '', children }: RadioRowProps) {
  return (
    <label className={`choice-row ${className}`}>
      <input
        type="radio"
        name={useContext(GroupContext)}
        checked={chosen}
        disabled={!onChoose}
        onChange={onChoose}
      />
      <span className="min-w-0 grow">{children}</span>
    </label>
  )
}

type CheckboxRowProps = {
  checked: boolean
  /** Left out in rows that only show a choice. */
  onChange?: (checked: boolean) => void
  className?: string
  children: ReactNode
}

export function CheckboxRow({ checked, onChange, className = '', children }: CheckboxRowProps) {
  return (
    <label className={`choice-row ${className}`}>
      <input
        type="checkbox"
        checked={checked}
        disabled={!onChange}
        onChange={event => onChange?.(event.target.checked)}
      />
      <span className="min-w-0 grow">{children}</span>
    </label>
  )
}
