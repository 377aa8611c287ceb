import * as z from 'zod/mini'
import { list, real, text } from '../../../core/rest/kinds'
import { colourOf } from '../../../widgets/serverDriven'
import { FuelLineChart } from './FuelLineChart'
import { NoDataView } from './NoDataView'
import type { ItemViewProps } from './singleViews'

/** Moments are seconds since the epoch. */
const GraphData = z.object({
  maxY: real,
  minY: real,
  maxX: real,
  minX: real,
  YaxisLabels: text,
  graphData: list(z.object({ x1: real, x2: real, y1: real, y2: real, color: text })),
})

/** The fuel in the tank over the days. Bounds that the service doesn't know come as 0. */
export function LineGraph({ item }: Pick<ItemViewProps, 'item'>) {
  const graph = GraphData.safeParse(item).data
  if (!graph) return null
  const lines = graph.graphData.flatMap(({ x1, x2, y1, y2, color }) => {
    if (!x1 || !x2) return [] // or the days would begin in 1970
    const colour = colourOf(color) ?? '#000000'
    return { from: { x: x1, y: y1 ?? 0 }, to: { x: x2, y: y2 ?? 0 }, colour }
  })
  if (lines.length === 0) return <NoDataView />
  const x = rangeOf(lines.flatMap(({ from, to }) => [from.x, to.x]))
  const y = rangeOf(lines.flatMap(({ from, to }) => [from.y, to.y]))
  return (
    <FuelLineChart
      lines={lines}
      x={{ least: graph.minX || x.least, most: graph.maxX || x.most }}
      y={{ least: graph.minY ?? 0, most: graph.maxY || y.most }}
      unit={graph.YaxisLabels ?? 'L'}
    />
  )
}

/** There may be more values than a function takes arguments. */
const rangeOf = (values: number[]) =>
  values.reduce(
    ({ least, most }, value) => ({ least: Math.min(least, value), most: Math.max(most, value) }),
    { least: Infinity, most: -Infinity },
  )
