import { endOfDay, getUnixTime, startOfDay } from 'date-fns'
import { GpsHostBridge } from '../../../core/gpsHostBridge'
import { dataOf, RestError } from '../../../core/rest/apiResult'
import { read } from '../../../core/rest/kinds'
import { sameFields } from '../../../core/rest/sameFields'
import type { LatLng } from '../../../platform/map/mapObjects'
import { StateHolder } from '../../../toolkit/stateHolder'
import { CurrentLocation } from '../../api/currentLocation'
import { GeofencePage } from '../../api/geofences'
import { ItineraryGeofence, type ItineraryQuery, ItinerarySummary } from '../../api/itinerary'
import { PathDetail } from '../../api/pathDetail'
import { openedTruck } from '../../api/trackingRepository'
import {
  FetchAllGeofencesUseCase,
  FetchCurrentLocationUseCase,
  FetchItineraryUseCase,
  FetchPathDetailUseCase,
} from '../../api/useCases'
import { launchContext } from '../../launchContext'
import { positionOf } from '../../positions'

/** Radius in metres. */
type ShownGeofence = {
  geofenceName: string
  typeText?: string | null
  position: LatLng
  radius: number
}

export type LiveVehicleMapEvent =
  | {
      kind:
        | 'LoadTodayMapData'
        | 'RefreshCurrentLocation'
        | 'MapTypeTapped'
        | 'TrafficViewTapped'
        | 'ZoomTypeTapped'
        | 'ToggleGeofenceVisibility'
    }
  | ({ kind: 'ShowGeofence' } & ShownGeofence)

export type LiveVehicleMapControllerState =
  | {
      kind:
        | 'LiveMapInitial'
        | 'LiveMapLoading'
        | 'LiveMapLoaded'
        | 'LiveLocationRefreshed'
        | 'MapTypeToggled'
        | 'TrafficViewToggled'
        | 'ZoomTypeToggled'
    }
  | { kind: 'GeofenceVisibilityChanged'; visible: boolean }
  | ({ kind: 'GeofenceShown' } & ShownGeofence)

const SHOWN_KEY = 'flutter_vd_toggle_geofence_state'
const PROMPTED_KEY = 'flutter_vd_active_geofence_count_state'

type Call = 'location' | 'itinerary' | 'path' | 'geofences'
const dayCalls: Call[] = ['itinerary', 'path']
/** A truck that drives on must not leave its line behind, nor show yesterday's. */
const DAY_MS = 300_000

/** What the live map shows: the truck, its day, and the owner's geofences. */
export class LiveVehicleMapController extends StateHolder<
  LiveVehicleMapEvent,
  LiveVehicleMapControllerState
> {
  itinerary = read(ItinerarySummary, {})
  pathDetail = read(PathDetail, {})
  geofences = read(GeofencePage, {})
  currentLocation = locationFromHost()
  geofencesVisible = false
  firstGeofencePrompt = true
  /** The day is being loaded for the first time. */
  isLoading = false
  #failures = new Map<Call, unknown>()
  #catchingUp = false
  /** Epoch milliseconds; never, where only the truck's place is asked for. */
  #dayAskedAt = NaN
  #saved: ShownGeofence[] = []
  #locationsAsked = 0
  #locationAnswered = 0

  constructor() {
    super({ kind: 'LiveMapInitial' })
  }

  /** Something is missing or old because its latest call failed. The next refresh tries again. */
  get isIncomplete(): boolean {
    return this.#failures.size > 0
  }

  get failure(): unknown {
    return [...this.#failures.values()][0]
  }

  protected async onEvent(event: LiveVehicleMapEvent) {
    switch (event.kind) {
      case 'LoadTodayMapData':
        this.isLoading = true
        this.emit({ kind: 'LiveMapLoading' })
        await this.#fetch(['location', 'itinerary', 'path', 'geofences'])
        this.isLoading = false
        return this.emit({ kind: 'LiveMapLoaded' })
      case 'RefreshCurrentLocation':
        await this.#fetch(['location'])
        this.emit({ kind: 'LiveLocationRefreshed' })
        return this.#catchUp()
      case 'MapTypeTapped':
        return this.emit({ kind: 'MapTypeToggled' })
      case 'TrafficViewTapped':
        return this.emit({ kind: 'TrafficViewToggled' })
      case 'ZoomTypeTapped':
        return this.emit({ kind: 'ZoomTypeToggled' })
      case 'ToggleGeofenceVisibility':
        this.geofencesVisible = !this.geofencesVisible
        return this.emit({ kind: 'GeofenceVisibilityChanged', visible: this.geofencesVisible })
      case 'ShowGeofence':
        this.#saved.push(event)
        this.#addGeofence(event)
        this.itinerary = withGeofences(this.itinerary, [event])
        return this.emit({ ...event, kind: 'GeofenceShown' })
    }
  }

  protected override isSame(
    next: LiveVehicleMapControllerState,
    current: LiveVehicleMapControllerState,
  ) {
    if (next.kind !== 'GeofenceShown' || current.kind !== 'GeofenceShown') return next === current
    const sameRest = sameFields({ ...next, position: null }, { ...current, position: null })
    return sameRest && sameFields(next.position, current.position)
  }

  /** Loads what is still missing, and the day as it is by now. */
  async #catchUp() {
    const isOld = Math.abs(Date.now() - this.#dayAskedAt) > DAY_MS // the phone's clock may be set back
    const calls = new Set([...this.#failures.keys(), ...(isOld ? dayCalls : [])])
    calls.delete('location')
    if (calls.size === 0 || this.#catchingUp) return
    this.#catchingUp = true
    await this.#fetch([...calls])
    this.#catchingUp = false
    this.emit({ kind: 'LiveMapLoaded' })
  }

  /** A call that fails leaves what is shown as it is. */
  async #fetch(calls: Call[]) {
    const { vId } = await openedTruck()
    const fetchOne = async (call: Call) => {
      if (vId === null) return void this.#failures.set(call, undefined)
      try {
        await this.#calls[call](vId)
        this.#failures.delete(call)
      } catch (error) {
        const isNews = !this.#failures.has(call) && !(error instanceof RestError)
        if (isNews && !this.closed.aborted) reportError(error)
        this.#failures.set(call, error)
      }
    }
    if (calls.includes('path')) this.#dayAskedAt = Date.now()
    await Promise.all(calls.map(fetchOne))
  }

  #calls: Record<Call, (vehicleId: number) => Promise<void>> = {
    location: async vehicleId => {
      const asked = ++this.#locationsAsked
      const answer = dataOf(
        await FetchCurrentLocationUseCase.call(vehicleId, { signal: this.closed }),
      )
      if (!answer || asked < this.#locationAnswered) return // a newer one came first
      this.#locationAnswered = asked
      // Without a position the truck is where it was.
      const latLngDTO = positionOf(answer.latLngDTO)
        ? answer.latLngDTO
        : this.currentLocation.latLngDTO
      this.currentLocation = { ...answer, latLngDTO }
    },
    itinerary: async vehicleId => {
      const savedMeanwhile = this.#savedFromNow()
      const answer = dataOf(
        await FetchItineraryUseCase.call(today(vehicleId), { signal: this.closed }),
      )
      if (answer) this.itinerary = withGeofences(answer, savedMeanwhile())
    },
    path: async vehicleId => {
      const answer = dataOf(
        await FetchPathDetailUseCase.call(today(vehicleId), { signal: this.closed }),
      )
      this.pathDetail = answer ?? this.pathDetail
    },
    geofences: async () => {
      const savedMeanwhile = this.#savedFromNow()
      const answer = dataOf(await FetchAllGeofencesUseCase.call({ signal: this.closed }))
      if (!answer) return
      await this.#settleVisibility(answer.totalCount)
      this.geofences = answer
      for (const fence of savedMeanwhile()) this.#addGeofence(fence)
    },
  }

  /** What is saved while a call is under way: its answer does not know of that. */
  #savedFromNow(): () => ShownGeofence[] {
    const before = this.#saved.length
    return () => this.#saved.slice(before)
  }

  async #settleVisibility(count: number | null) {
    const [prompted, shown] = await Promise.all([
      GpsHostBridge.getHostPreference(PROMPTED_KEY),
      GpsHostBridge.getHostPreference(SHOWN_KEY),
    ])
    this.firstGeofencePrompt = !prompted
    // With few geofences there is no switch to show hidden ones again.
    this.geofencesVisible = !prompted || shown !== 'false' || !hasGeofenceSwitch(count)
    if (!prompted) GpsHostBridge.setHostPreference(PROMPTED_KEY, 'true')
    if (!prompted || !shown) GpsHostBridge.setHostPreference(SHOWN_KEY, 'true')
  }

  /** Geofences are told apart by name. */
  #addGeofence({ geofenceName: name, typeText: type = null, position, radius }: ShownGeofence) {
    const { geofences } = this.geofences
    const added = { name, type, radius, address: '', centerLocation: [position.lng, position.lat] }
    this.geofences = {
      ...this.geofences,
      geofences: [...geofences.filter(fence => fence.name !== name), added],
    }
  }
}

function withGeofences(day: ItinerarySummary, fences: readonly ShownGeofence[]): ItinerarySummary {
  const itineraries = day.itineraries?.map(entry => {
    const at = positionOf({ lat: entry.fromLat, lng: entry.fromLng })
    const fence = fences.findLast(({ position }) => sameFields(position, at))
    if (!fence) return entry
    const { geofenceName: name, typeText: type, radius } = fence
    return { ...entry, geoFenceResponse: read(ItineraryGeofence, { name, type, radius }) }
  })
  return { ...day, itineraries: itineraries ?? null }
}

/** Only with many geofences can the owner hide them. */
export function hasGeofenceSwitch(count: number | null): count is number {
  return count !== null && count >= launchContext().getGeofenceMarkerLimit
}

/** Until the service answers, the truck is where the host saw it. */
function locationFromHost(): CurrentLocation {
  const { position, addr, city, state, speed, mode, angle } = launchContext()
  return read(CurrentLocation, {
    latLngDTO: { ...position, addr, city, state },
    speed,
    mode,
    angle,
  })
}

function today(vehicleId: number): ItineraryQuery {
  const now = new Date()
  return {
    vehicleId,
    fromTime: getUnixTime(startOfDay(now)),
    toTime: getUnixTime(endOfDay(now)),
    showGeofenceData: true,
  }
}
