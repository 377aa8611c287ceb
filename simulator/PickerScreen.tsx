/*
 * Shows what a picker offers and hands the picked choices to its `finish`; cancelling hands over
 * an empty list. If only one may be picked, a tap finishes at once, otherwise taps gather choices
 * until the Add button is pressed. The picks are local state, so another picker needs another key
 * to start with none.
 */
import { useState } from 'react'
import type { Choice, Picker } from './phone'

/** The phone's list of contacts, its camera or its gallery. */
export function PickerScreen({ picker }: { picker: Picker }) {
  const { title, choices, most, finish } = picker
  const [picked, setPicked] = useState<Choice[]>([])
  const pick = (choice: Choice) => {
    if (most === 1) return finish([choice])
    // Choices are compared as objects, so the picker must keep the same ones between drawings.
    // With `most` at 3 and three picked, a tap on a fourth does nothing, but a tap on a picked one
    // still takes it out.
    if (picked.includes(choice)) return setPicked(picked.filter(other => other !== choice))
    if (picked.length < most) setPicked([...picked, choice])
  }
  return (
    <section className="picker" aria-label={title}>
      <header>
        <h2>{title}</h2>
        <button type="button" onClick={() => finish([])}>
          Cancel
        </button>
      </header>
      <div className={choices.some(({ picture }) => picture) ? 'tiles' : 'list'}>
        {choices.map(choice => (
          <button
            key={choice.name}
            type="button"
            aria-pressed={most > 1 ? picked.includes(choice) : undefined}
            onClick={() => pick(choice)}
          >
            {choice.picture && <img src={choice.picture} alt="" />}
            {choice.name}
            {choice.note && <small>{choice.note}</small>}
          </button>
        ))}
      </div>
      {most > 1 && (
        <button
          type="button"
          className="add"
          disabled={picked.length === 0}
          onClick={() => finish(picked)}
        >
          Add {picked.length || ''}
        </button>
      )}
    </section>
  )
}
