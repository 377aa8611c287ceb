/*
 * Draws a ring that a browser animation empties over the command's patience, with no state change
 * for each frame.
 */
import type { PendingCommand } from './pendingCommand'

/** Empties while the truck has time to follow a command. */
export function CountdownRing({ command }: { command: PendingCommand }) {
  const run = (arc: SVGCircleElement) => {
    const emptying = arc.animate(
      { strokeDashoffset: [0, 1] },
      { duration: command.patienceMs, fill: 'forwards' },
    )
    // Joins a wait that has already begun: with 45000 of 60000 ms remaining it starts at 15000, a
    // quarter empty.
    emptying.currentTime = command.patienceMs - command.remainingMs
    // Ends this animation before another one can run on the same circle.
    return () => emptying.cancel()
  }
  return (
    <svg viewBox="0 0 40 40" role="img" aria-label="Please wait" className="size-full text-alert">
      <circle
        ref={run}
        cx="20"
        cy="20"
        r="12.3"
        pathLength="1"
        strokeDasharray="1"
        fill="none"
        stroke="currentcolor"
        strokeWidth="3"
        strokeLinecap="round"
      />
    </svg>
  )
}
