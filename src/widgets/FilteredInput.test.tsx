// @vitest-environment jsdom

import { useState } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { act } from '../toolkit/act'
import { DebouncedTextField } from './DebouncedTextField'
import { FilteredInput } from './FilteredInput'

// The fields wait on timers before they tell or answer, so a fake clock lets each test decide when
// that happens.
beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

/**
 * Returns the root as well, so that a test can render the same field with another value, or
 * unmount it.
 */
async function show(view: React.ReactNode) {
  const element = document.body.appendChild(document.createElement('div'))
  const root = createRoot(element)
  await act(async () => root.render(view))
  return { root, input: element.querySelector('input')! }
}

/** Changes the text around the cursor, as the phone's keyboard does. */
function edit(input: HTMLInputElement, letters: string, start = input.selectionStart!) {
  // Replaces what lies between `start` and the end of the selection. By default that inserts at
  // the cursor; a start one lower erases like the backspace key. The event has to bubble, since
  // React listens at the root.
  input.setRangeText(letters, start, input.selectionEnd!, 'end')
  act(() => void input.dispatchEvent(new InputEvent('input', { bubbles: true })))
}

const runTimers = () => act(async () => vi.runAllTimers())

test('while a price gets its commas the cursor stays where the owner types', async () => {
  const grouped = (text: string) => Number(text.replace(/\D/g, '')).toLocaleString('en-IN')
  const { input } = await show(<FilteredInput value="1,92,345" rule={grouped} />)
  // Behind the first 1. The 7 makes 17,92,345, and the 8 makes 178,92,345, which the rule regroups
  // to 1,78,92,345 with the cursor at 4.
  input.setSelectionRange(1, 1)
  for (const digit of '78') edit(input, digit)
  expect(input.value).toBe('1,78,92,345')

  // Behind the second comma. The first erase takes only that comma, which the rule puts back, so
  // just the cursor moves. The second takes the 8.
  input.setSelectionRange(5, 5)
  const erase = () => edit(input, '', input.selectionStart! - 1)
  erase()
  expect([input.value, input.selectionStart]).toEqual(['1,78,92,345', 4])
  erase()
  expect([input.value, input.selectionStart]).toEqual(['17,92,345', 2])
})

test('the field shows what its owner holds, also when he refuses a letter', async () => {
  function Owner() {
    const [code, setCode] = useState('')
    // At the fourth letter the state stays `pun`, so no new value reaches the field; it must put
    // the old text back by itself.
    return <FilteredInput value={code} onChanged={text => setCode(text.slice(0, 3))} />
  }
  const { input } = await show(<Owner />)
  for (const letter of 'pune') {
    edit(input, letter)
    await runTimers()
  }
  expect(input.value).toBe('pun')
})

test('an owner that answers late takes no letters back, and may still set another text', async () => {
  const heard: string[] = []
  const hear = (text: string) => {
    heard.push(text)
    // The answer `pun` is then already behind what the field shows, and must not remove the `e`.
    if (text === 'pun') edit(input, 'e') // before the owner has answered
  }
  const field = (value: string) => <DebouncedTextField value={value} onChanged={hear} />
  const { root, input } = await show(field(''))
  const answer = (value: string) => act(async () => root.render(field(value)))

  for (const letter of 'pun') edit(input, letter)
  await act(async () => vi.advanceTimersByTime(0))
  await answer('pun')
  expect(input.value).toBe('pune')
  await answer('pune')
  await runTimers()
  // The three letters typed in one go were heard as one change.
  expect([input.value, heard]).toEqual(['pune', ['pun', 'pune']])
  await answer('')
  expect(input.value).toBe('')

  edit(input, 'never told')
  await act(async () => root.unmount())
  // A change still waiting when the field goes must not reach the owner afterwards.
  vi.runAllTimers()
  expect(heard).toHaveLength(2)
})
