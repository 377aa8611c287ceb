/*
 * Loads the places of one kind near the truck and holds what their map and list show. Events
 * change the public fields first and are then announced by an emitted state, so listeners find the
 * fields up to date. The lookup table picks the service call for the screen type and turns its
 * answer into one common shape, so the views need not know the different replies.
 */
import type { NearByDataEnum } from '../../core/enums'
import { RestError } from '../../core/rest/apiResult'
import type { LatLng, MapCircle, MapPolyline } from '../../platform/map/mapObjects'
import { StateHolder } from '../../toolkit/stateHolder'
import type { NearbyPlacesQuery } from '../api/nearbyPlaces'
import { NearbyPlacesUseCase } from '../api/useCases'
import { circleOutline } from '../mapGeometry'
import { positionOf } from '../positions'

/** A truck, fuel pump or police station near the truck. */
export type NearbyPlace = { title: string; subtitle: string; at: LatLng | null }

export type NearbyPlacesEvent =
  | { kind: 'LoadNearbyPlaces'; screenType: NearByDataEnum; query: NearbyPlacesQuery }
  | { kind: 'ToggleNearbyMapType' | 'ToggleNearbyLayerFlag' }
  | { kind: 'DrawNearbyCircle'; centre: LatLng }

/**
 * These kinds are also part of the holder's states, so one object can be both stored in `load` and
 * emitted.
 */
export type NearbyLoad =
  | { kind: 'NearbyPlacesLoading' }
  | { kind: 'NearbyPlacesFailed'; error: unknown }
  | { kind: 'NearbyPlacesLoaded'; places: readonly NearbyPlace[] }

export type NearbyPlacesState =
  | NearbyLoad
  | { kind: 'NearbyMapTypeChanged'; mapType: 'normal' | 'hybrid' }
  | { kind: 'NearbyLayerFlagChanged'; layerFlag: boolean }
  | { kind: 'NearbyCircleDrawn' }

/** The places of one kind around the truck, and how their map shows them. */
export class NearbyPlacesController extends StateHolder<NearbyPlacesEvent, NearbyPlacesState> {
  /**
   * Kept apart from the emitted state, because a map type or zoom change emits a state without
   * places. Views that read `load` keep their list through such a change.
   */
  load: NearbyLoad = { kind: 'NearbyPlacesLoading' }
  mapType: 'normal' | 'hybrid' = 'normal'
  /** Whether the map shows the whole neighbourhood, not the truck from close by. */
  layerFlag = true
  /**
   * Ten kilometres, used for the drawn circle and for the area the map is fitted to.
   */
  readonly radiusMetres = 10_000
  /**
   * Empty, like the outlines, until DrawNearbyCircle arrives.
   */
  circles: readonly MapCircle[] = []
  outlines: readonly MapPolyline[] = []

  constructor() {
    super({ kind: 'NearbyPlacesLoading' })
  }

  protected onEvent(event: NearbyPlacesEvent) {
    switch (event.kind) {
      case 'LoadNearbyPlaces':
        return this.#load(event)
      case 'ToggleNearbyMapType':
        this.mapType = this.mapType === 'normal' ? 'hybrid' : 'normal'
        return this.emit({ kind: 'NearbyMapTypeChanged', mapType: this.mapType })
      case 'ToggleNearbyLayerFlag':
        this.layerFlag = !this.layerFlag
        return this.emit({ kind: 'NearbyLayerFlagChanged', layerFlag: this.layerFlag })
      case 'DrawNearbyCircle':
        this.#drawCircle(event.centre)
        return this.emit({ kind: 'NearbyCircleDrawn' })
    }
  }

  async #load({ screenType, query }: Extract<NearbyPlacesEvent, { kind: 'LoadNearbyPlaces' }>) {
    // Shown on a retry too, so the earlier failure or list gives way to the loading view.
    this.#show({ kind: 'NearbyPlacesLoading' })
    try {
      // The holder's `closed` signal goes along so that the request can be cancelled with it.
      const places = await lookups[screenType](query, this.closed)
      this.#show({ kind: 'NearbyPlacesLoaded', places })
    } catch (error) {
      // The failure is shown before the rethrow, so the screen never stays on loading. A RestError
      // ends here as an expected outcome, while other errors go on to the caller as well.
      this.#show({ kind: 'NearbyPlacesFailed', error })
      if (!(error instanceof RestError)) throw error
    }
  }

  #show(load: NearbyLoad) {
    this.load = load
    this.emit(load)
  }

  /**
   * Draws the area as a filled circle and its dashed edge as a separate line of points. New arrays
   * with fixed ids replace the old ones, so drawing again does not add a second circle.
   */
  #drawCircle(centre: LatLng) {
    const { radiusMetres: radius } = this
    this.circles = [{ id: 'geoFenceCircle', center: centre, radius, fill: 'rgb(0 102 255 / 20%)' }]
    this.outlines = [
      {
        id: 'geoFencePolyLine',
        points: circleOutline(centre, radius),
        color: '#0066ff',
        width: 2,
        dash: [10, 10],
      },
    ]
  }
}

type Lookup = (query: NearbyPlacesQuery, signal: AbortSignal) => Promise<NearbyPlace[]>

/**
 * Keyed by the enum type, so a new kind of place does not compile until it has a lookup.
 */
const lookups: Record<NearByDataEnum, Lookup> = {
  async nearByVehicles(query, signal) {
    const vehicles = await NearbyPlacesUseCase.fetchSuggestedVehicles(query, signal)
    return vehicles.map(({ vNum, endLocation, lat, lng }) => place(vNum, endLocation, { lat, lng }))
  },

  // A pump's address and position sit in one object that may be missing, in which case the pump
  // stays in the list without either.
  async nearByPumps(query, signal) {
    const pumps = await NearbyPlacesUseCase.fetchPetrolPumps(query, signal)
    return pumps.map(({ petrolPumpName, latLngDTO }) =>
      place(petrolPumpName, latLngDTO?.addr, latLngDTO),
    )
  },

  async nearByPoliceStation(query, signal) {
    const stations = await NearbyPlacesUseCase.fetchPoliceStations(query, signal)
    return stations.map(({ placeName, placeAddress, placeLat: lat, placeLng: lng }) =>
      place(placeName, placeAddress, { lat, lng }),
    )
  },
}

/**
 * Missing texts become empty ones and an unusable position becomes null. Such a place keeps its
 * row in the drawer but gets no marker on the map.
 */
const place = (
  title: string | null,
  subtitle: string | null | undefined,
  position: Parameters<typeof positionOf>[0],
): NearbyPlace => ({ title: title ?? '', subtitle: subtitle ?? '', at: positionOf(position) })
