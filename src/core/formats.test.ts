/*
 * Pins down how amounts and dates are written, row by row, by the formatters of two modules. Each
 * row of the first table gives one amount and its three forms: ledger, marketplace and words.
 */
import { expect, test } from 'vitest'
import { formatDateText } from './dateTexts'
import { formatAmountWithCommas, formatCompactRupees, formatIndianNumber } from './formats'

// 99,999 is the edge: in thousands it rounds to 100, which is no longer below 100, so the next
// unit takes it as 1.
test.each([
  [0, '0', '0', '₹ 0'],
  [950, '950', '950', '₹ 950'],
  [75_000, '75,000', '75,000', '₹ 75 हज़ार'],
  [99_999, '99,999', '99,999', '₹ 1 लाख'],
  [1_250_000, '1,250,000', '12,50,000', '₹ 12.5 लाख'],
  [9_950_000, '9,950,000', '99,50,000', '₹ 99.5 लाख'],
  [20_000_000, '20,000,000', '2,00,00,000', '₹ 2 करोड़'],
  [12_345_000_000, '12,345,000,000', '12,34,50,00,000', '₹ 1,234.5 करोड़'],
])('%d rupees', (amount, ledger, marketplace, words) => {
  expect(formatAmountWithCommas(amount)).toBe(ledger)
  expect(formatIndianNumber(amount)).toBe(marketplace)
  expect(formatCompactRupees(amount)).toBe(words)
})

test('the ledger rounds halves away from zero and writes no "-0"', () => {
  expect([1234.5, -1234.5, -2500, -0.2].map(formatAmountWithCommas)).toEqual([
    '1,235',
    '-1,235',
    '-2,500',
    '0',
  ])
})

test('what is no date is written as nothing', () => {
  const dates = ['05-03-2026', '31-02-2026', '2026-03-05', '', null]
  expect(dates.map(text => formatDateText(text, 'dd-MM-yyyy', 'd MMM, yy'))).toEqual([
    '5 Mar, 26',
    '',
    '',
    '',
    '',
  ])
})
