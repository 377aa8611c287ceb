/*
 * Reads plain values through a sample record and writes them back, to pin down defaults, key order
 * and number format.
 */
import { expect, test } from 'vitest'
import * as z from 'zod/mini'
import {
  flag,
  list,
  nested,
  orElse,
  read,
  readOnly,
  real,
  text,
  untyped,
  whole,
  write,
} from './kinds'

const Point = z.object({ lat: real, time: whole })
const Truck = z.object({
  vNo: text,
  active: flag,
  speed: readOnly(text),
  radius: orElse(z.int(), 50),
  last: nested(Point),
  path: list(Point),
  more: untyped,
})

// `more` comes first in the input but last in the text, as the record's shape sets the order. The
// whole `lat` 19 becomes 19.0, while `time`, an int, stays 7.
test('a record that was read is written back with its keys, their order and its reals', () => {
  const truck = read(Truck, {
    more: { a: [1, null] },
    vNo: 'MH 12 "A"',
    speed: '40',
    last: { lat: 19, time: 7 },
    path: [{ lat: 19.25 }],
  })
  expect(truck).toMatchObject({ speed: '40', radius: 50, active: null })
  expect(write(Truck, truck)).toBe(
    '{"vNo":"MH 12 \\"A\\"","active":null,"radius":50,"last":{"lat":19.0,"time":7},' +
      '"path":[{"lat":19.25,"time":null}],"more":{"a":[1,null]}}',
  )
})

// A shared default array would carry the pushed point into the second reading.
test('every reading of an absent list is its own', () => {
  read(Truck, {}).path.push({ lat: 1, time: 1 })
  expect(read(Truck, { path: null }).path).toEqual([])
})
