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

/** The fuel in the tank over the days. */
export function LineGraph({ item }: Pick<ItemViewProps, 'item'>) {
  const graph = GraphData.safeParse(item).data
  if (!graph) return null
  if (graph.graphData.length === 0) return <NoDataView />
  const lines = graph.graphData.map(({ x1, x2, y1, y2, color }) => ({
    from: { x: x1 ?? 0, y: y1 ?? 0 },
    to: { x: x2 ?? 0, y: y2 ?? 0 },
    colour: colourOf(color) ?? '#000000',
  }))
  const points = lines.flatMap(({ from, to }) => [from, to])
  const moments = points.map(({ x }) => x)
  const most = Math.max(...points.map(({ y }) => y))
  return (
    <FuelLineChart
      lines={lines}
      x={{ least: graph.minX ?? Math.min(...moments), most: graph.maxX ?? Math.max(...moments) }}
      y={{ least: graph.minY ?? 0, most: graph.maxY ?? most }}
      unit={graph.YaxisLabels ?? 'L'}
    />
  )
}
