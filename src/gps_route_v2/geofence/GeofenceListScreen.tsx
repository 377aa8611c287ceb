/*
 * Lists the saved places under the alerts switch, with a floating button to add one. The rows
 * follow the shared GeofenceCreateController: a deletion takes out one row, while a save or a
 * failure with a doubtful outcome reloads the list. Going back runs through a check that may first
 * ask the owner to turn the alerts on.
 */
import { type ReactNode, useState } from 'react'
import { dataOf, mayHaveArrived, Refusal } from '../../core/rest/apiResult'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { EmptyView } from '../../widgets/EmptyView'
import { failureText } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { pageOf, usePagingController } from '../../widgets/pagingController'
import { ToastService } from '../../widgets/toastService'
import { useDebounced } from '../../widgets/useDebounced'
import type { GeofenceRecord } from '../api/geofences'
import { FetchAllGeofencesUseCase, FetchGeofencePageUseCase } from '../api/useCases'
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
  // A row is known by the name of its place, which is also what GeofenceDeleted carries, so the
  // removal below needs no other id.
  const fences = usePagingController(fencesOnPage, ({ name }) => name, allFences)
  useOpened(listEvents.opened)
  useHolderListener(useHolder(GeofenceCreateController), next => {
    if (next.kind === 'GeofenceDeleted') void fences.remove(next.name)
    if (next.kind === 'GeofenceDeleteFailed') ToastService.show(failureText(next.error))
    // Both failed saves and failed deletions carry an error. A deletion refused because the place
    // has already gone thus shows its message and also refreshes the list, so the stale card can
    // disappear. A failure that can't have changed anything leaves the rows alone.
    if (next.kind === 'GeofenceSaved' || ('error' in next && mayHaveChanged(next.error)))
      void fences.refreshAll()
  })
  return (
    <AddButtonOver>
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
            row={fenceRow}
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
    </AddButtonOver>
  )
}

/**
 * Defined outside the component, so the paging controller gets the same function on every render.
 * The signal lets a fetch be given up.
 */
const fencesOnPage = async (page: number, signal: AbortSignal) =>
  pageOf(dataOf(await FetchGeofencePageUseCase.call(page, { signal }))?.geofences)

/**
 * This call takes no page number, so just the rows are kept of what pageOf returns.
 */
const allFences = async (signal: AbortSignal) =>
  pageOf(dataOf(await FetchAllGeofencesUseCase.call({ signal }))?.geofences).rows

/**
 * Also outside the component, which keeps the row function the same from one render to the next.
 */
const fenceRow = (fence: GeofenceRecord) => <GeofenceCard fence={fence} />

/** An order may have been carried out without an answer, or have been refused for a place that has gone. */
const mayHaveChanged = (failure: unknown) => failure instanceof Refusal || mayHaveArrived(failure)

/** The button to add a place makes way while the owner scrolls. */
function AddButtonOver({ children }: { children: ReactNode }) {
  const add = useAddGeofence()
  const [isScrolling, setScrolling] = useState(false)
  // Each scroll event calls this again, so the button comes back once 150 ms have passed without
  // one.
  const rest = useDebounced(setScrolling, 150)
  // Scroll events don't bubble, so the capture handler is what lets this wrapper notice the page
  // inside it scrolling. The strip around the button lets taps through to the cards beneath, and
  // the button takes them back for itself. While it is faded out, inert keeps it from being tapped
  // or focused unseen.
  return (
    <div
      onScrollCapture={() => {
        setScrolling(true)
        rest(false)
      }}
    >
      {children}
      <div
        className={`pointer-events-none absolute inset-x-0 bottom-0 flex justify-center pb-[calc(16px+env(safe-area-inset-bottom))] transition-opacity duration-300 ${isScrolling ? 'opacity-0' : ''}`}
        inert={isScrolling}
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
    </div>
  )
}

/** An owner who has added a place and left the alerts off is asked first. */
function useGoingBack() {
  const page = usePage()
  const navigator = useNavigator()
  const alerts = useHolder(GeofenceAlertSwitchController)
  const { enabled } = useHolderState(alerts)
  const saved = useHolder(GeofenceCreateController)
  const { askToTurnOn } = useAlertPrompts()
  // A function, so the launch context is read when the owner leaves. With isGeofence set the whole
  // module closes, otherwise just this page.
  const leave = () => (launchContext().isGeofence ? navigator.leaveModule() : page.close())
  return () => {
    listEvents.back()
    // Read at the moment of going back, so a place added a moment ago counts. Answering "Turn on"
    // sends the choice and stays on the list; the next tap on back then finds the alerts on and
    // leaves. Answering No leaves at once. If the save fails, enabled falls back and the question
    // comes again.
    if (saved.fenceCreated && !enabled) askToTurnOn(leave)
    else leave()
  }
}
