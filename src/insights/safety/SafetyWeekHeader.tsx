/*
 * Shows the start and end of a week between two arrows. It keeps no week of its own: a tap tracks
 * the arrow, works out the neighbouring week and gives it to onChange, and the screen must pass
 * that week back in for the label to change.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type SafetyScreenName, SafetyTracker } from './safetyTracker'
import {
  OLDEST_WEEK,
  type SafetyWeek,
  SafetyWeekDates,
  weekAfter,
  weekBefore,
} from './safetyWeekDates'

type SafetyWeekHeaderProps = {
  week: SafetyWeek
  screen: SafetyScreenName
  onChange: (week: SafetyWeek) => void
}

/** The week that a screen shows, with arrows to the weeks beside it. */
export function SafetyWeekHeader({ week, screen, onChange }: SafetyWeekHeaderProps) {
  // The deviation alone limits the arrows: at 0 there is no next week, at OLDEST_WEEK no previous
  // one. With -6 as the oldest, seven weeks can be reached.
  const { fromTime, toTime, buttonPressedDeviation } = week
  return (
    <div className="flex min-h-56 shrink-0 items-center justify-between gap-4 bg-white px-4">
      <button
        type="button"
        aria-label="Previous week"
        className={arrow}
        disabled={buttonPressedDeviation === OLDEST_WEEK}
        onClick={() => {
          SafetyTracker.trackBackwardArrow(screen)
          onChange(weekBefore(week))
        }}
      >
        <ChevronLeft />
      </button>
      <p aria-live="polite" className="medium-16 text-center">
        {SafetyWeekDates.dayMonthLabel(fromTime)} - {SafetyWeekDates.dayMonthLabel(toTime)}
      </p>
      <button
        type="button"
        aria-label="Next week"
        className={arrow}
        disabled={buttonPressedDeviation === 0}
        onClick={() => {
          SafetyTracker.trackForwardArrow(screen)
          onChange(weekAfter(week))
        }}
      >
        <ChevronRight />
      </button>
    </div>
  )
}

/**
 * Shared by both arrows. It may stand below the component because it is read only when the header
 * renders, after the module has been evaluated.
 */
const arrow =
  'flex size-48 shrink-0 items-center justify-center disabled:cursor-default disabled:text-outline'
