import { expect, test } from 'vitest'
import { initialPick, pickDay, pickRangeDay, pickTime } from './pickedDates'

const day = (month: number, date: number) => new Date(2024, month - 1, date)
const at = (month: number, date: number, hour: number, minute: number, second = 0) =>
  new Date(2024, month - 1, date, hour, minute, second)

test('a single day counts until its end, and keeps its time when it is tapped again', () => {
  const tapped = pickDay(initialPick([at(3, 1, 23, 59, 59)]), day(3, 5))
  expect(tapped.from).toEqual(at(3, 5, 23, 59, 59))

  const timed = pickTime(tapped, 'from', at(3, 1, 17, 30, 12))
  expect(timed.from).toEqual(at(3, 5, 17, 30, 12))
  expect(pickDay(timed, day(3, 5)).from).toEqual(at(3, 5, 17, 30, 12))
  expect(pickDay(timed, day(3, 6)).from).toEqual(at(3, 6, 23, 59, 59))
})

test('two equal initial moments choose that day until its end', () => {
  const noon = at(3, 1, 12, 0)
  expect(initialPick([noon, noon])).toMatchObject({ from: noon, to: at(3, 1, 23, 59, 59) })
})

test.each([
  { taps: [day(3, 5)], from: day(3, 5), to: at(3, 5, 23, 59, 59) },
  { taps: [day(3, 5), day(3, 9)], from: day(3, 5), to: at(3, 9, 23, 59, 59) },
  { taps: [day(3, 9), day(3, 5)], from: day(3, 5), to: at(3, 9, 23, 59, 59) },
  { taps: [day(3, 5), day(3, 5)], from: day(3, 5), to: at(3, 5, 23, 59, 59) },
  { taps: [day(3, 5), day(3, 9), day(3, 7)], from: day(3, 7), to: at(3, 7, 23, 59, 59) },
  { taps: [day(1, 1), day(1, 30)], from: day(1, 1), to: at(1, 30, 23, 59, 59) },
  { taps: [day(1, 1), day(1, 31)], from: day(1, 1), to: at(1, 1, 23, 59, 59), tooLong: true },
  { taps: [day(1, 31), day(1, 1)], from: day(1, 1), to: at(1, 1, 23, 59, 59), tooLong: true },
  { taps: [day(1, 1), day(2, 9), day(1, 3)], from: day(1, 1), to: at(1, 3, 23, 59, 59) },
])('range of at most 30 days after tapping $taps', ({ taps, from, to, tooLong }) => {
  const picked = taps.reduce(
    (picked, tapped) => pickRangeDay(picked, tapped, 30),
    initialPick([day(3, 1), at(3, 1, 23, 59, 59)]),
  )
  expect(picked).toMatchObject({ from, to })
  expect(picked.corrected === 'range too long').toBe(!!tooLong)
})

test('a range never ends before it starts', () => {
  const oneDay = initialPick([at(3, 5, 8, 0), at(3, 5, 20, 0)])
  const early = pickTime(oneDay, 'to', at(3, 1, 7, 30))
  expect(early).toMatchObject({
    from: at(3, 5, 8, 0),
    to: at(3, 5, 8, 0),
    corrected: 'end before start',
  })
  expect(pickTime(early, 'to', at(3, 1, 9, 0)).corrected).toBeUndefined()
  expect(pickTime(oneDay, 'from', at(3, 1, 21, 0)).to).toEqual(at(3, 5, 21, 0))
})
