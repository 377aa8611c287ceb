// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { DebouncedTextField } from './DebouncedTextField'
import { FilteredInput } from './FilteredInput'

test('the cursor stays behind the typed digit while a price gets its commas', async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const element = document.body.appendChild(document.createElement('div'))
  const grouped = (text: string) => Number(text.replace(/\D/g, '')).toLocaleString('en-IN')
  await act(async () =>
    createRoot(element).render(<FilteredInput value="1,92,345" rule={grouped} />),
  )
  const input = element.querySelector('input')!
  input.setSelectionRange(1, 1)
  for (const digit of '78') {
    input.setRangeText(digit, input.selectionStart!, input.selectionEnd!, 'end')
    input.dispatchEvent(new InputEvent('input', { bubbles: true }))
  }
  expect(input.value).toBe('1,78,92,345')
})

test('an owner that answers late takes no letters back, and may still set another text', async () => {
  vi.useFakeTimers()
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const element = document.body.appendChild(document.createElement('div'))
  const root = createRoot(element)
  const heard: string[] = []
  const answer = (value: string) =>
    act(async () =>
      root.render(<DebouncedTextField value={value} onChanged={text => heard.push(text)} />),
    )
  await answer('')
  const input = element.querySelector('input')!
  const type = (text: string) => {
    input.value = text
    input.dispatchEvent(new InputEvent('input', { bubbles: true }))
  }

  for (const text of ['p', 'pu', 'pun']) type(text)
  vi.runAllTimers()
  type('pune')
  await answer('pun')
  expect(input.value).toBe('pune')
  vi.runAllTimers()
  expect(heard).toEqual(['pun', 'pune'])
  await answer('pune')
  await answer('')
  expect(input.value).toBe('')

  type('never told')
  await act(async () => root.unmount())
  vi.runAllTimers()
  expect(heard).toHaveLength(2)
})
