/*
 * Renders texts to static markup and checks which parts turn into call buttons, in what order, and
 * that nothing else of the text changes.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { PhoneLinkedText } from './PhoneLinkedText'

test.each([
  ['Call 9000012345 or 98765 43210.', ['9000012345', '98765 43210']],
  ['Mahesh +91-98765-43210/Ravi 09876543210', ['+91-98765-43210', '09876543210']],
  ['Office 022-40012345, free 1800 123 4567', ['022-40012345', '1800 123 4567']],
  ['Depot (022) 40012345, (0141) 400-1234', ['(022) 40012345', '(0141) 400-1234']],
  ['Ticket 1921460 of 02-03-2026 14:30, ₹1,200 for 7 days (₹40012345)', []],
  ['Transaction 900001234567890', []],
])('numbers to call in "%s"', (text, numbers) => {
  const view = renderToStaticMarkup(<PhoneLinkedText text={text} />)
  const links = [...view.matchAll(/<button[^>]*>([^<]*)/g)].map(([, number]) => number)
  expect(links).toEqual(numbers)
  // Without its tags the markup must give back the whole text, which holds only for texts without
  // characters that markup escapes, such as "&".
  expect(view.replace(/<[^>]*>/g, '')).toBe(text)
})
