import { Gauge } from 'lucide-react'
import { speedWithUnit } from './speed'

/** How fast the truck is: green where a command can stop it at once, else red. */
export function SpeedRow({ speed, isSafe }: { speed: string | null; isSafe: boolean }) {
  return (
    <p
      className={`medium-16 flex items-center justify-center gap-8 ${isSafe ? 'text-safe' : 'text-alert'}`}
    >
      <Gauge size={24} aria-hidden />
      {speedWithUnit(speed)}
    </p>
  )
}

/** For a truck that can only stand. */
export const StationarySpeedBadge = () => <SpeedRow speed="0" isSafe />
