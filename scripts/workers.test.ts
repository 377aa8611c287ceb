/*
 * Checks that quota divided by period is rounded down to at least 1, and that no numeric quota
 * means no limit.
 */
import { expect, test } from 'vitest'
import { processorsIn } from './workers'

test.each([
  ['200000 100000\n', 2],
  ['150000 100000\n', 1],
  ['50000 100000\n', 1],
  ['max 100000\n', Infinity],
  ['', Infinity],
])('a container with "%s" may use %d processors', (cpuMax, processors) => {
  expect(processorsIn(cpuMax)).toBe(processors)
})
