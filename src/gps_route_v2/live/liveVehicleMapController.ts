import { endOfDay, getUnixTime, startOfDay } from 'date-fns'
import { GpsHostBridge } from '../../core/gpsHostBridge'
import { dataOf } from '../../core/rest/apiResult'
import { read } from '../../core/rest/kinds'
import { sameFields } from '../../core/rest/sameFields'
import type { LatLng } from '../../platform/map/mapObjects'
import { StateHolder } from '../../toolkit/stateHolder'
import { CurrentLocation } from '../api/currentLocation'
import { GeofencePage } from '../api/geofences'
import { ItinerarySummary } from '../api/itinerary'
import { PathDetail } from '../api/pathDetail'
import {
  FetchAllGeofencesUseCase,
  FetchCurrentLocationUseCase,
  FetchItineraryUseCase,
  FetchPathDetailUseCase,
} from '../api/useCases'
import { launchContext } from '../launchContext'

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
  /** Something of the day is missing because its call failed. */
  isIncomplete = false
  #asked = 0
  #answered = 0

  constructor() {
    super({ kind: 'LiveMapInitial' })
  }

  protected async onEvent(event: LiveVehicleMapEvent) {
    switch (event.kind) {
      case 'LoadTodayMapData':
        return this.#load()
      case 'RefreshCurrentLocation':
        await this.#refreshLocation()
        return this.emit({ kind: 'LiveLocationRefreshed' })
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

  async #load() {
    this.emit({ kind: 'LiveMapLoading' })
    const today = {
      vehicleId: launchContext().vId,
      fromTime: getUnixTime(startOfDay(new Date())),
      toTime: getUnixTime(endOfDay(new Date())),
      showGeofenceData: true,
    }
    const [itinerary, pathDetail, geofences, located] = await Promise.all([
      FetchItineraryUseCase.call(today, this.closed).then(dataOf, reported),
      FetchPathDetailUseCase.call(today, this.closed).then(dataOf, reported),
      FetchAllGeofencesUseCase.call(this.closed).then(dataOf, reported),
      this.#refreshLocation(),
    ])
    this.itinerary = itinerary ?? this.itinerary
    this.pathDetail = pathDetail ?? this.pathDetail
    this.geofences = geofences ?? this.geofences
    this.isIncomplete = !(itinerary && pathDetail && geofences && located)
    if (geofences) await this.#settleVisibility()
    this.emit({ kind: 'LiveMapLoaded' })
  }

  /** The newest answer counts, whichever call it belongs to. */
  async #refreshLocation(): Promise<boolean> {
    const { vId } = launchContext()
    if (vId === null) return false
    const asked = ++this.#asked
    const location = await FetchCurrentLocationUseCase.call(vId, this.closed).then(dataOf, reported)
    if (location && asked > this.#answered) {
      this.#answered = asked
      this.currentLocation = location
    }
    return location !== null
  }

  async #settleVisibility() {
    const [prompted, shown] = await Promise.all([
      GpsHostBridge.getHostPreference(PROMPTED_KEY),
      GpsHostBridge.getHostPreference(SHOWN_KEY),
    ])
    this.firstGeofencePrompt = !prompted
    this.geofencesVisible = !prompted || shown !== 'false'
    if (!prompted) GpsHostBridge.setHostPreference(PROMPTED_KEY, 'true')
    if (!prompted || !shown) GpsHostBridge.setHostPreference(SHOWN_KEY, 'true')
  }
}

/** Until the service answers, the truck is where the host saw it. */
function locationFromHost(): CurrentLocation {
  const { position, addr, city, state, speed, mode } = launchContext()
  return read(CurrentLocation, { latLngDTO: { ...position, addr, city, state }, speed, mode })
}

function reported(error: unknown): null {
  if ((error as Error).name !== 'AbortError') reportError(error)
  return null
}
