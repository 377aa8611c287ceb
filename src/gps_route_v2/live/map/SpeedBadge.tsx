import { speedOf } from './speed'

/** The truck's speed in km/h on a white tile. */
export function SpeedBadge({ speed }: { speed: string }) {
  return (
    <span
      className={`semiBold-12 flex h-24 min-w-24 shrink-0 items-center justify-center rounded-6 bg-white px-2 text-shadow-none ${speed === '0' ? 'text-danger' : 'text-success'}`}
    >
      {Math.round(speedOf(speed))}
    </span>
  )
}
