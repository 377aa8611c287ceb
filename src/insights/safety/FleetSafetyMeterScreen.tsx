/*
 * Lists the trucks of the fleet with their safety scores for one week, page by page.
 * useFleetScores holds the week and the paging controller together, so that a change in the week
 * header moves both at once. Each row gets the shown week along with its score, and a tap passes
 * that week on to the page of the truck. The row therefore opens the same period that the owner
 * was looking at.
 */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { formatDistanceValue } from '../../core/formats'
import { answerOf } from '../../core/rest/apiResult'
import { useNavigator } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { pageOf, usePagingController } from '../../widgets/pagingController'
import { FetchFleetDriverScoresUseCase, type FleetDriverScore } from '../api/driverScore'
import { useSafetyRoutes } from './routes'
import { SafetyNoDataView } from './SafetyNoDataView'
import { SafetyScoreGauge } from './SafetyScoreGauge'
import { SafetyWeekHeader } from './SafetyWeekHeader'
import { safetyTraces } from './safetyScoreConfig'
import { SafetyTracker } from './safetyTracker'
import { defaultWeek, type SafetyWeek } from './safetyWeekDates'
import { safetyZone } from './safetyZones'

/** The whole fleet with its scores of one week. */
export function FleetSafetyMeterScreen() {
  const navigator = useNavigator()
  // `show` is handed to the week header as its onChange, so both arrows end in the same path: new
  // week, then new list.
  const { week, scores, show } = useFleetScores()
  // The trace stopped here carries the name that the start of the module uses when no truck is
  // chosen; the page of a single truck stops the other one.
  useOpened(() => {
    SafetyTracker.trackScreenView('vehicle_safety_meter')
    safetyTraces.stopPerfTrace('vehicle_safety_f2')
  })
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <>
          <AppBar
            title="Truck Safety Meter"
            onBack={() => {
              navigator.leaveModule()
              SafetyTracker.trackBack('vehicle_safety_meter')
            }}
          />
          <SafetyWeekHeader week={week} screen="vehicle_safety_meter" onChange={show} />
        </>
      }
    >
      <ApiPagedList
        controller={scores}
        row={score => <FleetSafetyRow score={score} week={week} />}
        empty={<SafetyNoDataView />}
        className="pb-16"
      />
    </PageFrame>
  )
}

/**
 * Keeps the week in the header and the week of the list in step. Change the week through show
 * alone: setting the state by itself would not ask the controller for the new scores.
 */
function useFleetScores() {
  const [week, setWeek] = useState(defaultWeek)
  // The second argument takes the truck's number out of a score.
  const scores = usePagingController(scoresOf(week), ({ vehicle_number }) => vehicle_number)
  function show(next: SafetyWeek) {
    setWeek(next)
    // The loader is built from `next`, not from `week`: in this closure `week` is still the
    // earlier one until React renders again.
    scores.ask(scoresOf(next))
  }
  return { week, scores, show }
}

/**
 * Binds a week and returns the loader that the paging controller calls with an offset and a
 * signal. The offset is added to the fields of the week, so the pages asked from one loader belong
 * to the same week.
 */
const scoresOf = (week: SafetyWeek) => async (offset: number, signal: AbortSignal) =>
  pageOf(answerOf(await FetchFleetDriverScoresUseCase.call({ ...week, offset }, { signal })).data)

/** One truck of the list. A tap opens its week. */
function FleetSafetyRow({ score, week }: { score: FleetDriverScore; week: SafetyWeek }) {
  const { open } = useSafetyRoutes()
  const { vehicle_number: vehicleNumber, zone } = score
  // `told` can be missing for a zone; the row then draws a small blue square in place of the risk
  // and the title.
  const { told } = safetyZone(zone)

  // The parameter is a plain string and hides the outer value, which may be null. The button is
  // disabled without a number, which is what allows the `!` in its onClick.
  function openVehicleSafetyScore(vehicleNumber: string) {
    SafetyTracker.trackVehicleClick(vehicleNumber)
    // Spreading the week gives the opened page its start, end and deviation, so its arrows stop at
    // the same oldest and newest weeks as here.
    open('vehicle_safety_meter_screen', { vehicleNumber, ...week })
  }

  return (
    <div className="px-16 pt-16">
      <button
        type="button"
        className="flex min-h-114 w-full items-center gap-16 rounded-6 border border-line bg-white px-16 py-12 text-left"
        disabled={!vehicleNumber}
        onClick={() => openVehicleSafetyScore(vehicleNumber!)}
      >
        <SafetyScoreGauge score={score.driver_score} zone={zone} size="small" />
        <span className="min-w-0 grow">
          <span className="medium-18 block wrap-anywhere">{vehicleNumber ?? '-'}</span>
          {told ? (
            <span className="medium-14 block text-muted">
              <span className="bold-14" style={{ color: told.riskColour }}>
                {told.risk}
              </span>
              {` · ${told.title}`}
            </span>
          ) : (
            <span className="my-5 block size-10 bg-[#2196f3]" />
          )}
          <span className="medium-14 block text-muted">
            Total Distance: {formatDistanceValue(score.total_distance)}
          </span>
        </span>
        {vehicleNumber && <ChevronRight className="shrink-0" />}
      </button>
    </div>
  )
}
