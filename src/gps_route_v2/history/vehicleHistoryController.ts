/*
 * Loads the itinerary, path and location of the opened truck for some days and keeps them as one
 * state. A load shows its progress and its failure; renewals and location polls change a loaded
 * state silently. Loads, renewals and resets each take a new request, so an answer that a later
 * one overtook is dropped. Places saved meanwhile are laid over the itinerary whenever it is
 * shown, since the answer may lack them.
 */
import { dataOf } from '../../core/rest/apiResult'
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
import { isSameStay } from './historyMapObjects'

/** Epoch seconds. */
type Days = { fromTime: number; toTime: number }

export type VehicleHistoryEvent =
  | ({ kind: 'LoadVehicleHistory' | 'RenewDays' } & Days)
  | { kind: 'ResetHistory' | 'RefreshLiveLocation' | 'StopPolling' }
  | ({ kind: 'PlaceSaved' } & SavedPlace)

type SavedPlace = { entry: ItineraryEntry; geofence: ItineraryGeofence }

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

type History = Extract<VehicleHistoryState, { kind: 'HistoryLoaded' }>

/**
 * Stands in for what an answer leaves out when there are no earlier data of the same days.
 */
const nothing = { itinerary: read(ItinerarySummary, {}), pathDetail: read(PathDetail, {}) }

const POLL_MS = 10_000
/** What a truck does on these days gets so old before it is asked for anew. */
const RENEW_MS = 300_000

/** Where the truck has been in a time, and where it is now. From the first load on it asks for the latter. */
export class VehicleHistoryController extends StateHolder<
  VehicleHistoryEvent,
  VehicleHistoryState
> {
  /**
   * Undefined means that polling is stopped: the next load may start it, and a late location is
   * dropped.
   */
  #poll?: ReturnType<typeof setInterval>
  #isAsking = false
  #isRenewing = false
  /** When the days that are shown were asked for, in epoch milliseconds. */
  #shown = { fromTime: 0, askedAt: 0 }
  /** Saved since the days were last asked for: the answer may lack them. */
  #saved: SavedPlace[] = []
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
      case 'RenewDays':
        return this.#renew(event)
      case 'RefreshLiveLocation':
        return this.#refresh()
      case 'PlaceSaved':
        return this.#showSaved(event)
      case 'ResetHistory':
        // Makes a load or renewal under way outdated, so that its answer can't bring the history
        // back. Polling goes on.
        this.newRequest()
        return this.emit({ kind: 'HistoryInitial' })
      case 'StopPolling':
        clearInterval(this.#poll)
        this.#poll = undefined
    }
  }

  async #load(days: Days) {
    const isLatest = this.newRequest()
    this.emit({ kind: 'HistoryLoading' })
    try {
      // Taken before the question goes out, so the age of the days includes the wait for the
      // answer. It is stored only on success.
      const shown = { fromTime: days.fromTime, askedAt: Date.now() }
      const history = await this.#ask(days, nothing)
      const currentLocation = (await this.#locate()) ?? read(CurrentLocation, {})
      if (!isLatest() || this.closed.aborted) return
      this.#shown = shown
      this.#show({ ...history, currentLocation })
      // Starts one timer at the first load that succeeds; later loads keep it.
      this.#poll ??= setInterval(() => this.add({ kind: 'RefreshLiveLocation' }), POLL_MS)
    } catch (error) {
      // An overtaken load fails unseen, as the state belongs to its successor. Errors other than a
      // failed call are thrown on as well.
      if (isLatest()) this.emit({ kind: 'HistoryFailed', error })
      if (!(error instanceof CallFailure)) throw error
    }
  }

  /** Silently, once they are old or others. A renewal that fails is left out, too. */
  async #renew(days: Days) {
    const { fromTime, askedAt } = this.#shown
    const areSame = days.fromTime === fromTime
    // Asked at 12:00:00, the same days count as new until 12:05:00. With the clock set back an
    // hour the plain difference would be negative and block renewals for over an hour; its
    // absolute value lets them through.
    const areNew = Math.abs(Date.now() - askedAt) < RENEW_MS // the phone's clock may be set back
    // Must come before the new request is taken: a renewal offered during a load would otherwise
    // make that load outdated.
    if (this.state.kind !== 'HistoryLoaded' || this.#isRenewing || (areSame && areNew)) return
    this.#isRenewing = true
    const isLatest = this.newRequest()
    try {
      const shown = { fromTime: days.fromTime, askedAt: Date.now() }
      const history = await this.#ask(days, areSame ? this.state : nothing)
      if (!isLatest()) return
      this.#shown = shown
      // Reads the state again after the wait, as a poll may have moved the truck meanwhile. A
      // reset or another load would have ended this above, so the state is still a loaded one.
      this.#show({ ...this.state, ...history })
    } catch (error) {
      if (!(error instanceof CallFailure)) throw error
    } finally {
      this.#isRenewing = false
    }
  }

  /** What an answer leaves out is as it was. */
  async #ask({ fromTime, toTime }: Days, before: typeof nothing) {
    // Cleared before the first await, so a place saved from here on is kept for the answer.
    // Earlier ones are already written into the entries on show.
    this.#saved = []
    const { vId: vehicleId } = await openedTruck()
    if (vehicleId === null) throw new CallFailure('The host has named no vehicle')
    const query = { vehicleId, fromTime, toTime, showGeofenceData: true }
    const itinerary = dataOf(await FetchItineraryUseCase.call(query, { signal: this.closed }))
    // Asked only after the itinerary has come, so a failure there ends the request before this
    // call.
    const pathDetail = dataOf(await FetchPathDetailUseCase.call(query, { signal: this.closed }))
    return {
      itinerary: itinerary ?? before.itinerary,
      pathDetail: pathDetail ?? before.pathDetail,
    }
  }

  async #locate(): Promise<CurrentLocation | null> {
    const { vId } = await openedTruck()
    return vId === null
      ? null
      : dataOf(await FetchCurrentLocationUseCase.call(vId, { signal: this.closed }))
  }

  /** A refresh that fails is left out; the next one comes soon. */
  async #refresh() {
    // A slow answer may outlast the ten seconds; the tick in between is skipped, so no two polls
    // overlap.
    if (!this.#inForeground || this.#isAsking) return
    this.#isAsking = true
    try {
      const currentLocation = await this.#locate()
      // Looked at after the wait, because a load, a reset or the end of polling may have come in
      // between.
      if (!currentLocation || this.state.kind !== 'HistoryLoaded' || !this.#poll) return
      this.emit({ ...this.state, currentLocation, liveUpdate: true })
    } catch (error) {
      if (!(error instanceof CallFailure)) throw error
    } finally {
      this.#isAsking = false
    }
  }

  #showSaved(place: SavedPlace) {
    // Kept even while nothing is loaded: the load under way applies it when it shows its days.
    this.#saved.push(place)
    if (this.state.kind === 'HistoryLoaded') this.#show(this.state)
  }

  #show({ itinerary, pathDetail, currentLocation }: Omit<History, 'kind' | 'liveUpdate'>) {
    const itineraries = itinerary.itineraries?.map(entry => {
      // A stay saved twice takes the later geofence. Entries are copied, not changed in place.
      const saved = this.#saved.findLast(place => isSameStay(entry, place.entry))
      return saved ? { ...entry, geoFenceResponse: saved.geofence } : entry
    })
    this.emit({
      kind: 'HistoryLoaded',
      itinerary: { ...itinerary, itineraries: itineraries ?? null },
      pathDetail,
      currentLocation,
      liveUpdate: false,
    })
  }
}
