/*
 * Draws a score as a number inside a coloured circle with a ring around it that fills in
 * proportion. The size picks the measures, text styles and unit, while the zone picks the colours,
 * so the score itself never decides a colour.
 */
import { safetyZone } from './safetyZones'

/**
 * `box` is the outer edge in pixels and `circle` the diameter of the filled disc. For the small
 * size, 50 and 42 leave 4 pixels on each side for the ring and the gap.
 */
const sizes = {
  large: { box: 80, circle: 72, number: 'medium-24', suffix: 'medium-14', unit: '/100' },
  small: { box: 50, circle: 42, number: 'medium-16', suffix: 'medium-10', unit: '%' },
}

const RING_WIDTH = 1.5

type SafetyScoreGaugeProps = {
  /** Out of 100. */
  score: number | null
  zone: string | null
  size: keyof typeof sizes
}

/** A driver's score in a ring that fills with it, in the colours of its zone. */
export function SafetyScoreGauge({ score, zone, size }: SafetyScoreGaugeProps) {
  const { box, circle, number, suffix, unit } = sizes[size]
  const { colour, ring, fill } = safetyZone(zone)
  // Keeps the ring and the number within 0 to 100: 104 shows as 100 and -3 as 0. Null stays null
  // and shows "-" with an empty ring, unlike a real 0.
  const shown = score === null ? null : Math.min(100, Math.max(0, score))
  // A stroke lies half outside its radius, so the radius is reduced by half the width: (50 - 1.5)
  // / 2 = 24.25, and the outer edge meets the box at 25.
  const ringShape = {
    cx: box / 2,
    cy: box / 2,
    r: (box - RING_WIDTH) / 2,
    fill: 'none',
    strokeWidth: RING_WIDTH,
  }
  return (
    <div
      className="relative flex shrink-0 items-center justify-center"
      style={{ width: box, height: box, color: colour }}
    >
      <svg viewBox={`0 0 ${box} ${box}`} aria-hidden className="absolute inset-0 -rotate-90">
        <circle cx={box / 2} cy={box / 2} r={circle / 2} fill={fill} />
        <circle {...ringShape} className="stroke-line" />
        <circle
          {...ringShape}
          stroke={ring}
          pathLength={100}
          strokeDasharray={`${shown ?? 0} 100`}
        />
      </svg>
      <span className={`relative whitespace-nowrap ${number}`}>
        {shown === null ? (
          '-'
        ) : (
          <>
            {Math.round(shown)}
            <span className={suffix}>{unit}</span>
          </>
        )}
      </span>
    </div>
  )
}
