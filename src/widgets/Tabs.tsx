/*
 * Shows a row of tabs above one panel, while the owner keeps the selection: clicks and keys report
 * a key through `onSelect`, and the view changes once `selected` does. Only the selected tab can
 * be reached with the Tab key; the arrow keys, Home and End go on from there and take the focus
 * along.
 */
import { type KeyboardEvent, type ReactNode, useId } from 'react'

type TabsProps<Key extends string> = {
  /** What the tabs choose between, for screen readers. */
  label: string
  tabs: readonly { key: Key; label: ReactNode }[]
  selected: Key
  /** Also hears a tap on the tab that is selected already. */
  onSelect: (key: Key) => void
  className?: string
  /** What the selected tab shows. In a flex column it takes the height that is left. */
  children: ReactNode
}

export function Tabs<Key extends string>({
  label,
  tabs,
  selected,
  onSelect,
  className = '',
  children,
}: TabsProps<Key>) {
  const id = useId()
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    const place = tabs.findIndex(({ key }) => key === selected)
    const next = { ArrowLeft: place - 1, ArrowRight: place + 1, Home: 0, End: -1 }[event.key]
    // Compared with undefined, as 0 is a valid place.
    if (next === undefined) return
    event.preventDefault()
    // Wraps at both ends: with three tabs, ArrowRight on the last gives 3 % 3, the first, and
    // ArrowLeft on the first gives -1, which `at` counts from the end.
    const tab = tabs.at(next % tabs.length)!
    event.currentTarget.querySelector<HTMLElement>(`[id="${id}${tab.key}"]`)!.focus()
    onSelect(tab.key)
  }
  // The panel has `selected` as its key, so another tab mounts it afresh and no state inside
  // carries over.
  return (
    <>
      <div
        role="tablist"
        aria-label={label}
        className={`medium-14 flex shrink-0 border-b border-line ${className}`}
        onKeyDown={onKeyDown}
      >
        {tabs.map(tab => (
          <button
            key={tab.key}
            id={id + tab.key}
            type="button"
            role="tab"
            aria-selected={tab.key === selected}
            aria-controls={id}
            tabIndex={tab.key === selected ? 0 : -1}
            className="-mb-1 min-h-44 grow border-b-2 border-transparent px-8 text-dim aria-selected:border-brand aria-selected:text-brand"
            onClick={() => onSelect(tab.key)}
          >
            {tab.label}
          </button>
        ))}
      </div>
      <div
        key={selected}
        id={id}
        role="tabpanel"
        aria-labelledby={id + selected}
        className="relative min-h-0 grow"
      >
        {children}
      </div>
    </>
  )
}
