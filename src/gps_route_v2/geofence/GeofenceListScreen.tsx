import { useState } from 'react'
import { answerOf } from '../../core/rest/apiResult'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { EmptyView } from '../../widgets/EmptyView'
import { PageFrame } from '../../widgets/PageFrame'
import { pageOf, usePagingController } from '../../widgets/pagingController'
import { ToastService } from '../../widgets/toastService'
import { useDebounced } from '../../widgets/useDebounced'
import { FetchGeofencePageUseCase } from '../api/useCases'
import { launchContext } from '../launchContext'
import { useTrackingRoutes } from '../routes'
import { AlertsHeader, useAlertPrompts } from './AlertsHeader'
import { GeofenceCard, GeofenceCardPlaceholder } from './GeofenceCard'
import { GeofenceTitle, KnowGeofenceLink } from './GeofenceTitle'
import { GeofenceAlertSwitchController } from './geofenceAlertSwitchController'
import { GeofenceCreateController } from './geofenceCreateController'
import { listEvents } from './geofenceEvents'
import { useAddGeofence } from './geofenceFlow'

/** The owner's places, and whether he is told when a truck enters or leaves one. */
export function GeofenceListScreen() {
  const { open } = useTrackingRoutes()
  const goBack = useGoingBack()
  const fences = usePagingController(
    async (page: number, signal: AbortSignal) =>
      pageOf(answerOf(await FetchGeofencePageUseCase.call(page, signal))?.geofences),
    ({ name }) => name,
  )
  useOpened(listEvents.opened)
  useHolderListener(useHolder(GeofenceCreateController), next => {
    if (next.kind === 'GeofenceDeleted') void fences.remove(next.name)
    if (next.kind === 'GeofenceDeleteFailed') ToastService.show(next.message)
    if (changes.has(next.kind)) void fences.refresh()
  })
  const [isScrolling, setScrolling] = useState(false)
  const rest = useDebounced(setScrolling, 150)

  return (
    <div
      onScrollCapture={() => {
        setScrolling(true)
        rest(false)
      }}
    >
      <PageFrame
        className="bg-page"
        appBar={
          <AppBar
            title={<GeofenceTitle />}
            onBack={goBack}
            className="border-b border-line bg-white"
          >
            <KnowGeofenceLink
              onTap={() => {
                listEvents.explained()
                open('geofenceonboardingscreen', true)
              }}
            />
          </AppBar>
        }
      >
        <div className="flex min-h-full flex-col">
          <AlertsHeader />
          <ApiPagedList
            controller={fences}
            row={fence => <GeofenceCard fence={fence} />}
            loading={[0, 1, 2, 3].map(i => <GeofenceCardPlaceholder key={i} />)}
            empty={
              <EmptyView
                title="No saved places"
                text="Add a place to know when your truck enters or leaves it."
              />
            }
            className="grow pb-64"
          />
        </div>
      </PageFrame>
      <AddButton hidden={isScrolling} />
    </div>
  )
}

/** An order may have been carried out, and only its answer been lost. */
const changes = new Set([
  'GeofenceSaved',
  'GeofenceSaveFailed',
  'GeofenceDeleted',
  'GeofenceDeleteFailed',
])

function AddButton({ hidden }: { hidden: boolean }) {
  const add = useAddGeofence()
  return (
    <div
      className={`pointer-events-none absolute inset-x-0 bottom-0 flex justify-center pb-[calc(16px+env(safe-area-inset-bottom))] transition-opacity duration-300 ${hidden ? 'opacity-0' : ''}`}
      inert={hidden}
    >
      <AppButton.filled
        label="+ Add geo-fence"
        className="pointer-events-auto w-auto min-w-188 rounded-full px-24 shadow-floating"
        onTap={() => {
          listEvents.adding()
          add()
        }}
      />
    </div>
  )
}

/** Who has added a place and left the alerts off is asked first. */
function useGoingBack() {
  const page = usePage()
  const navigator = useNavigator()
  const alerts = useHolder(GeofenceAlertSwitchController)
  const { enabled } = useHolderState(alerts)
  const saved = useHolder(GeofenceCreateController)
  const { askToTurnOn } = useAlertPrompts()
  const leave = () => (launchContext().isGeofence ? navigator.leaveModule() : page.close())
  return () => {
    listEvents.back()
    if (saved.fenceCreated && !enabled) askToTurnOn(leave)
    else leave()
  }
}
