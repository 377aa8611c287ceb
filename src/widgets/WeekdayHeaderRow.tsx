import { DateTimeHelper } from './dateTimeHelper'

/** Names the columns of the month calendar, whose days say their week-day themselves. */
export function WeekdayHeaderRow() {
  return (
    <div
      aria-hidden
      className="medium-14 grid shrink-0 grid-cols-7 border-y border-line py-8 text-center text-faint"
    >
      {DateTimeHelper.weekdayShortNames.map(name => (
        <span key={name}>{name}</span>
      ))}
    </div>
  )
}
