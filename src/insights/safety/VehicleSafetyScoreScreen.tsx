/*
 * Shows the safety score of one truck for a week that the owner can move back and forth. The week
 * lives in the screen's state and the answer in a VehicleScoreController; load connects them, on
 * opening, on a change of week and on a retry. The body then turns the controller's state into a
 * failure, a loading view, a notice without data or the details.
 */
import { useState } from 'react'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import type { VehicleScoreArgs } from './routes'
import { SafetyNoDataView } from './SafetyNoDataView'
import { SafetyWeekHeader } from './SafetyWeekHeader'
import { SafetyScoreConfig, safetyTraces } from './safetyScoreConfig'
import { SafetyTracker } from './safetyTracker'
import type { SafetyWeek } from './safetyWeekDates'
import { VehicleScoreDetails } from './VehicleScoreDetails'
import { VehicleScoreController } from './vehicleScoreController'

/** How safely one truck was driven, week by week. */
export function VehicleSafetyScoreScreen({ vehicleNumber, ...opened }: VehicleScoreArgs) {
  const controller = useOwn(() => new VehicleScoreController())
  const state = useHolderState(controller)
  // `opened` is what remains of the arguments without the truck's number, that is, the week. It
  // only sets the starting value; later weeks come from the header.
  const [week, setWeek] = useState<SafetyWeek>(opened)
  const goBack = useBackArrow()

  // Takes the week as an argument because setWeek doesn't change `week` in the running closure.
  // The deviation is left out of the request, as it only serves the arrows.
  function load({ fromTime, toTime }: SafetyWeek) {
    controller.send({ vehicleNumber, fromTime, toTime })
  }

  useOpened(() => {
    SafetyTracker.trackScreenView('vehicle_safety_score')
    safetyTraces.stopPerfTrace('vehicle_safety_f1')
    load(week)
  })

  return (
    <PageFrame
      className="bg-page"
      appBar={
        <>
          <AppBar
            title={<span className="semiBold-18 wrap-anywhere">{vehicleNumber}</span>}
            onBack={goBack}
          />
          <SafetyWeekHeader
            week={week}
            screen="vehicle_safety_score"
            onChange={next => {
              // State and request must both get `next`: without the first the header would keep
              // the old dates, without the second the old score would stand under the new ones.
              setWeek(next)
              load(next)
            }}
          />
        </>
      }
    >
      <VehicleScoreBody state={state} onRetry={() => load(week)} />
    </PageFrame>
  )
}

/** Leads back to the host where that has chosen the truck, else to the list. */
function useBackArrow() {
  const page = usePage()
  const navigator = useNavigator()
  return () => {
    // Read at the tap, not at the render, so a truck that the host has named in the meantime
    // counts. The two ways out also track different screen names.
    if (SafetyScoreConfig.vehicleNumber) {
      SafetyTracker.trackBack('vehicle_safety_score')
      navigator.leaveModule()
    } else {
      SafetyTracker.trackBack('android/torvique/vorn2/vehicle_score')
      page.close()
    }
  }
}

type VehicleScoreBodyProps = { state: VehicleScoreController['state']; onRetry: () => void }

/**
 * The order of the checks matters: only past the first two is `state.data` there to read. A null
 * score means that there are no data, whereas a score of 0 still gets its details.
 */
function VehicleScoreBody({ state, onRetry }: VehicleScoreBodyProps) {
  if (state.kind === 'VehicleScoreFailed')
    return <LoadView failure={state.error} onRetry={onRetry} />
  if (state.kind !== 'VehicleScoreLoaded') return <LoadView />
  if (state.data.driver_score === null) return <SafetyNoDataView />
  return <VehicleScoreDetails score={state.data} />
}
