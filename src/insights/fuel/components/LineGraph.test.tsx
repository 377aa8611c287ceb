/*
 * Renders the graph to static markup and reads its labels back, to check the chosen bounds, the
 * number of labels and very long input. No browser is needed, as the picture is plain SVG.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { LineGraph } from './LineGraph'

/**
 * Months count from 0, so 1 is February. The time is local, like the midnights that the chart
 * labels.
 */
const noon = (day: number) => new Date(2026, 1, day, 12).getTime() / 1000
const lines = [
  { x1: noon(3), y1: 300, x2: noon(4), y2: 240 },
  { x1: noon(4), y1: 240, x2: noon(5), y2: 180 },
  { x2: noon(5), y2: 180 }, // began at a moment that nobody knows
]
/**
 * From noon on the 3rd to noon on the 5th there are two midnights, hence two labels.
 */
const days = ['4 Feb', '5 Feb']

test('draws as many pieces as a dense sensor sends', () => {
  // 70,000 pieces give 140,000 moments, too many to spread into one `Math.min` call.
  const dense = Array.from({ length: 70_000 }, (_, i) => ({
    x1: noon(3) + i,
    y1: 300,
    x2: noon(3) + i + 1,
    y2: 300,
  }))
  expect(renderToStaticMarkup(<LineGraph item={{ graphData: dense }} />)).toContain('300L')
})

test.each([
  ['as given', { minX: noon(2), maxX: noon(6), maxY: 400 }, '400L', ['3 Feb', ...days, '6 Feb']],
  ['of its lines', {}, '300L', days],
  ['of its lines, when all are 0', { minX: 0, maxX: 0, minY: 0, maxY: 0 }, '300L', days],
  ['in another unit', { maxY: 4_000_000, YaxisLabels: 'ml' }, '4000000ml', days],
])('a graph has few labels, up to bounds %s', (_, bounds, top, days) => {
  const item = { ...bounds, graphData: lines }
  const drawn = renderToStaticMarkup(<LineGraph item={item} />)
  const labels = [...drawn.matchAll(/<text[^>]*>([^<]*)</g)].map(([, label]) => label!)
  // The values are drawn before the days, so cutting the days off the end leaves the values.
  const values = labels.slice(0, -days.length)
  expect(labels.slice(-days.length)).toEqual(days)
  expect(values.at(-1)).toBe(top)
  expect(values.length).toBeLessThan(8)
})
