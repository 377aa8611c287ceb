import { answerOf } from '../../core/rest/apiResult'
import { read } from '../../core/rest/kinds'
import { onForegroundChange } from '../../platform/foreground'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import { CurrentLocation } from '../api/currentLocation'
import { type ItineraryEntry, type ItineraryGeofence, ItinerarySummary } from '../api/itinerary'
import { PathDetail } from '../api/pathDetail'
import { openedTruck } from '../api/trackingRepository'
import {
  FetchCurrentLocationUseCase,
  FetchItineraryUseCase,
  FetchPathDetailUseCase,
} from '../api/useCases'

/** Epoch seconds. */
type LoadVehicleHistory = { kind: 'LoadVehicleHistory'; fromTime: number; toTime: number }

export type VehicleHistoryEvent =
  | LoadVehicleHistory
  | { kind: 'ResetHistory' | 'RefreshLiveLocation' | 'StopPolling' }
  | { kind: 'PlaceSaved'; entry: ItineraryEntry; geofence: ItineraryGeofence }

export type VehicleHistoryState =
  | { kind: 'HistoryInitial' | 'HistoryLoading' }
  | {
      kind: 'HistoryLoaded'
      itinerary: ItinerarySummary
      pathDetail: PathDetail
      currentLocation: CurrentLocation
      /** Only the truck has moved on. */
      liveUpdate: boolean
    }
  | { kind: 'HistoryFailed'; error: unknown }

const POLL_MS = 10_000

/** Where the truck has been in a time, and where it is now. From the first load on it asks for the latter. */
export class VehicleHistoryController extends StateHolder<
  VehicleHistoryEvent,
  VehicleHistoryState
> {
  #poll?: ReturnType<typeof setInterval>
  #isAsking = false
  #inForeground = true

  constructor() {
    super({ kind: 'HistoryInitial' })
    const unfollow = onForegroundChange(inForeground => {
      this.#inForeground = inForeground
    })
    this.closed.addEventListener('abort', () => {
      unfollow()
      clearInterval(this.#poll)
    })
  }

  protected onEvent(event: VehicleHistoryEvent) {
    switch (event.kind) {
      case 'LoadVehicleHistory':
        return this.#load(event)
      case 'RefreshLiveLocation':
        return this.#refresh()
      case 'PlaceSaved':
        return this.#showSaved(event.entry, event.geofence)
      case 'ResetHistory':
        this.newRequest()
        return this.emit({ kind: 'HistoryInitial' })
      case 'StopPolling':
        clearInterval(this.#poll)
        this.#poll = undefined
    }
  }

  async #load({ fromTime, toTime }: LoadVehicleHistory) {
    const isLatest = this.newRequest()
    this.emit({ kind: 'HistoryLoading' })
    try {
      const { vId: vehicleId } = await openedTruck()
      if (vehicleId === null) throw new CallFailure('The host has named no vehicle')
      const query = { vehicleId, fromTime, toTime, showGeofenceData: true }
      const itinerary = await FetchItineraryUseCase.call(query, this.closed)
      const path = await FetchPathDetailUseCase.call(query, this.closed)
      const location = await FetchCurrentLocationUseCase.call(vehicleId, this.closed)
      const loaded: VehicleHistoryState = {
        kind: 'HistoryLoaded',
        itinerary: answerOf(itinerary) ?? read(ItinerarySummary, {}),
        pathDetail: answerOf(path) ?? read(PathDetail, {}),
        currentLocation: answerOf(location) ?? read(CurrentLocation, {}),
        liveUpdate: false,
      }
      if (!isLatest() || this.closed.aborted) return
      this.emit(loaded)
      this.#poll ??= setInterval(() => this.add({ kind: 'RefreshLiveLocation' }), POLL_MS)
    } catch (error) {
      if (isLatest()) this.emit({ kind: 'HistoryFailed', error })
      if (!(error instanceof CallFailure)) throw error
    }
  }

  /** A refresh that fails is left out; the next one comes soon. */
  async #refresh() {
    if (!this.#inForeground || this.#isAsking) return
    this.#isAsking = true
    try {
      const { vId } = await openedTruck()
      if (vId === null) return
      const currentLocation = answerOf(await FetchCurrentLocationUseCase.call(vId, this.closed))
      if (!currentLocation || this.state.kind !== 'HistoryLoaded' || !this.#poll) return
      this.emit({ ...this.state, currentLocation, liveUpdate: true })
    } catch (error) {
      if (!(error instanceof CallFailure)) throw error
    } finally {
      this.#isAsking = false
    }
  }

  #showSaved(saved: ItineraryEntry, geoFenceResponse: ItineraryGeofence) {
    if (this.state.kind !== 'HistoryLoaded') return
    const { itinerary } = this.state
    const itineraries = itinerary.itineraries?.map(entry =>
      entry === saved ? { ...entry, geoFenceResponse } : entry,
    )
    this.emit({
      ...this.state,
      itinerary: { ...itinerary, itineraries: itineraries ?? null },
      liveUpdate: false,
    })
  }
}
