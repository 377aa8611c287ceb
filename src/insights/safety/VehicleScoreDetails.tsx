/*
 * Lays out the score of one truck for a week: the gauge with the words of its zone, a row for each
 * kind of risky event, and cards for distance, duration, top speed and idling. The event rows come
 * from a table that names the field to read from the score. Missing values are shown as "-" rather
 * than left out, so the layout keeps its shape.
 */
import { Fragment } from 'react'
import { formatDistanceValue, formatSpeed } from '../../core/formats'
import { InsetDivider } from '../../widgets/InsetDivider'
import type { VehicleDriverScore } from '../api/driverScore'
import corneringIcon from './assets/images/icon_cornering.svg'
import accelerationIcon from './assets/images/icon_harsh_acceleration.svg'
import brakingIcon from './assets/images/icon_harsh_braking.svg'
import locationIcon from './assets/images/icon_location.svg'
import maxSpeedIcon from './assets/images/icon_max_speed.svg'
import overspeedingIcon from './assets/images/icon_overspeeding.svg'
import sparkIcon from './assets/images/icon_spark.svg'
import timerIcon from './assets/images/icon_timer.svg'
import { SafetyScoreGauge } from './SafetyScoreGauge'
import { safetyZone } from './safetyZones'

/**
 * `count` holds the name of a field in VehicleDriverScore, not a number. `as const` keeps these
 * names as literal types, so the compiler checks `score[count]`; a spelling changed here alone
 * would no longer match the field. The order here is the order on screen, and each name also
 * serves as the React key, so it must occur once.
 */
const riskyEvents = [
  {
    icon: overspeedingIcon,
    title: 'Overspeeding',
    description: 'Driving at a faster speed than necessary',
    count: 'overspeed_instances',
  },
  {
    icon: accelerationIcon,
    title: 'HarshAcceleration',
    description: 'Using unnecessary power to pull from a dead stop',
    count: 'harsh_acceleration_instances',
  },
  {
    icon: brakingIcon,
    title: 'HarshBraking',
    description: 'Braking and sudden stoppage for unnecessary reason',
    count: 'harsh_breaking_instances',
  },
  {
    icon: corneringIcon,
    title: 'Cornering',
    description: 'Taking a sharp turn with faster speed than necessary',
    count: 'cornering_instances',
  },
] as const

/** A week that has a score. */
export function VehicleScoreDetails({ score }: { score: VehicleDriverScore }) {
  // Without `told` for the zone, the gauge stands alone, with no title or description beside it.
  const { told, colour } = safetyZone(score.zone)
  return (
    <div className="pt-8 pb-50">
      <section className="mx-16 rounded-12 bg-white pb-10">
        <div className="flex items-center gap-16 px-16 pt-16 pb-25">
          <SafetyScoreGauge score={score.driver_score} zone={score.zone} size="large" />
          {told && (
            <p className="medium-14">
              <strong className="bold-20 block" style={{ color: colour }}>
                {told.title}
              </strong>
              {told.description}
            </p>
          )}
        </div>
        {riskyEvents.map(({ count, ...event }, i) => (
          <Fragment key={count}>
            {i > 0 && <InsetDivider />}
            <SafetyEventCount {...event} count={score[count]} />
          </Fragment>
        ))}
      </section>
      <InsetDivider />
      <dl className="flex flex-wrap gap-6 px-16">
        <SafetyScoreCard
          icon={locationIcon}
          title="Total KM"
          value={formatDistanceValue(score.total_distance)}
        />
        <SafetyScoreCard icon={timerIcon} title="Duration" value={score.total_running_time} />
        <SafetyScoreCard
          icon={maxSpeedIcon}
          title="Max Speed"
          value={formatSpeed(score.max_speed)}
        />
        <SafetyScoreCard icon={sparkIcon} title="Idling" value={score.total_idle_time} />
      </dl>
    </div>
  )
}

/**
 * Here `count` is the value already read from the score, no longer the name of the field as in
 * riskyEvents.
 */
type SafetyEventCountProps = {
  icon: string
  title: string
  description: string
  /**
   * A text, as the score carries it; null when there is no count.
   */
  count: string | null
}

/** How often a driver did one risky thing. */
function SafetyEventCount({ icon, title, description, count }: SafetyEventCountProps) {
  return (
    <div className="flex min-h-60 items-center gap-20 px-20">
      <img src={icon} alt="" className="size-24" />
      <p className="medium-14 min-w-0 grow">
        {title}
        <span className="medium-12 mt-2 block leading-[1.2] text-muted">{description}</span>
      </p>
      <p className={`medium-14 shrink-0 ${count === '0' ? 'text-success' : ''}`}>
        {count === null ? '-' : `${count} Times`}
      </p>
    </div>
  )
}

/**
 * Gives a term and its value, so it belongs inside the `dl` above. Only null turns into "-"; an
 * empty text would leave the value blank. Distance and speed arrive already formatted, while the
 * two times are shown just as the score holds them.
 */
function SafetyScoreCard(card: { icon: string; title: string; value: string | null }) {
  return (
    <div className="min-h-86 min-w-min grow basis-77 rounded-12 bg-white py-10 pr-2 pl-10">
      <img src={card.icon} alt="" className="size-24" />
      <dt className="medium-12 text-muted">{card.title}</dt>
      <dd className="medium-14">{card.value ?? '-'}</dd>
    </div>
  )
}
