/*
 * Runs the picture index on a real SQLite database in memory, with a limit of 100 bytes and small
 * numbers for times, so that nothing depends on the clock. SQLite starts once, but each test gets
 * a new, empty database. The tests add and use pictures, then check which addresses leave and
 * which pictures are still fresh.
 */
import startSqlite from '@sqlite.org/sqlite-wasm'
import { beforeEach, expect, test } from 'vitest'
import { PictureIndex } from './pictureIndex'

const sqlite = await startSqlite()
let index: PictureIndex

beforeEach(() => {
  index = new PictureIndex(new sqlite.oo1.DB(':memory:'), 100)
})

test('past the limit, the pictures not used for longest leave first', () => {
  expect(index.add('a', 40, 0, 1)).toEqual([])
  expect(index.add('b', 40, 0, 2)).toEqual([])
  index.use('a', 3)
  expect(index.add('c', 20, 0, 4)).toEqual([])
  // Counted from the last used, d, c and a make 30 + 20 + 40 = 90; b would make it 130, so it
  // leaves alone.
  expect(index.add('d', 30, 0, 5)).toEqual(['b'])
  expect(index.size).toBe(90)
  expect(index.add('e', 90, 0, 6).sort()).toEqual(['a', 'c', 'd'])
})

test('a new copy takes the place of the old one', () => {
  index.add('a', 80, 10, 1)
  expect(index.add('a', 90, 20, 2)).toEqual([])
  expect(index.size).toBe(90)
  expect(index.use('a', 15)).toBe('fresh')
})

test('a picture is stale when its time is over, or when nothing is known of it', () => {
  index.add('a', 1, 1000, 0)
  expect(index.use('a', 999)).toBe('fresh')
  expect(index.use('a', 1000)).toBe('stale')
  expect(index.use('b', 0)).toBe('stale')
})

test('pictures from a time when the clock was ahead are stale, and leave first', () => {
  index.add('a', 40, 9000, 8000)
  index.add('b', 40, 9000, 8000)
  expect(index.use('a', 5)).toBe('stale')
  // `use` set both times back to 0 and then noted 5 for a. So c and a make 80, and b, still at 0,
  // goes past 100.
  expect(index.add('c', 40, 100, 6)).toEqual(['b'])
  expect(index.use('c', 7)).toBe('fresh')
})
