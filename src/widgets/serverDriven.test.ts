import { expect, test } from 'vitest'
import { colourOf } from './serverDriven'

test.each([
  ['0xFF0066FF', '#0066FFFF'],
  ['0xffFFEDED', '#FFEDEDFF'],
  ['0x80000000', '#00000080'],
  ['4278216447', '#0066FFFF'],
  ['0x123456789AFF0066FF', '#0066FFFF'], // only its last 32 bits
  ['0x00FF00', '#00FF0000'], // without alpha it can't be seen
  ['#0066FF', undefined],
  ['blue', undefined],
  ['', undefined],
  [null, undefined],
])('the colour of %s', (text, colour) => {
  expect(colourOf(text)).toBe(colour?.toLowerCase())
})
