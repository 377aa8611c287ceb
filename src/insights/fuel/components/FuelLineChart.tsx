type Point = { x: number; y: number }
type Line = { from: Point; to: Point; colour: string }
type Range = { least: number; most: number }

type FuelLineChartProps = {
  /** Moments are seconds since the epoch. */
  lines: Line[]
  x: Range
  y: Range
  /** Written after each value at the left. */
  unit: string
}

const DAY_SECONDS = 86_400
const DAY_WIDTH = 65
const HEIGHT = 200
/** Pixels for the values at the left, for the days below, and free at the right. */
const LEFT = 34
const BELOW = 30
const RIGHT = 24

/** A line over the days, in pieces of their own colours. Long times scroll below the values. */
export function FuelLineChart({ lines, x, y, unit }: FuelLineChartProps) {
  const days = Math.floor((x.most - x.least) / DAY_SECONDS)
  const width = days * DAY_WIDTH + 100 - LEFT
  const bottom = HEIGHT - BELOW
  const across = scale(x, 0, width - RIGHT)
  const up = scale(y, bottom, 8)
  const path = ({ from, to }: Line) => `${across(from.x)} ${up(from.y)}L${across(to.x)} ${up(to.y)}`
  const colours = [...new Set(lines.map(({ colour }) => colour))]
  const area = lines.map(line => `M${across(line.from.x)} ${bottom}L${path(line)}V${bottom}`)
  return (
    <div className="regular-10 my-8 flex text-muted">
      <svg width={LEFT} height={HEIGHT} className="shrink-0 overflow-visible fill-current">
        <title>Values</title>
        {roundValues(y).map(value => (
          <text key={value} x={LEFT - 5} y={up(value) + 3} textAnchor="end">
            {`${value}${unit}`}
          </text>
        ))}
      </svg>
      <div
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
        tabIndex={0}
        className="overflow-x-auto"
      >
        <svg width={width} height={HEIGHT} className="fill-current">
          <title>Fuel over the days</title>
          <path d={area.join('')} fill="#fff7f1" />
          {colours.map(colour => (
            <path
              key={colour}
              d={lines
                .filter(line => line.colour === colour)
                .map(line => `M${path(line)}`)
                .join('')}
              stroke={colour}
              strokeWidth={2}
              strokeLinecap="round"
            />
          ))}
          {midnightsWithin(x).map(midnight => (
            <text
              key={midnight.getTime()}
              x={across(midnight.getTime() / 1000)}
              y={HEIGHT - 10}
              textAnchor="middle"
            >
              {midnight.getDate()} {midnight.toLocaleDateString('en-US', { month: 'short' })}
            </text>
          ))}
        </svg>
      </div>
    </div>
  )
}

/** Where on the picture a value lies. */
const scale = ({ least, most }: Range, start: number, end: number) => {
  const perUnit = (end - start) / (most - least || 1)
  return (value: number) => Math.round((start + (value - least) * perUnit) * 10) / 10
}

/** A few whole numbers that an owner reads easily, such as 0, 100, 200. */
function roundValues({ least, most }: Range): number[] {
  const apart = Math.max(1, (most - least) / 5)
  const power = 10 ** Math.floor(Math.log10(apart))
  const step = power * [1, 2, 5, 10].find(times => times * power >= apart)!
  const values: number[] = []
  for (let value = Math.ceil(least / step) * step; value <= most; value += step) values.push(value)
  return values
}

function midnightsWithin({ least, most }: Range): Date[] {
  const midnights: Date[] = []
  const day = new Date(least * 1000)
  for (day.setHours(24, 0, 0, 0); day.getTime() < most * 1000; day.setDate(day.getDate() + 1))
    midnights.push(new Date(day))
  return midnights
}
