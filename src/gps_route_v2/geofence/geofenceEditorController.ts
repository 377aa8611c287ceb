import { dataOrNull } from '../../core/rest/apiResult'
import type { LatLng } from '../../platform/map/mapObjects'
import { StateHolder } from '../../toolkit/stateHolder'
import { ReverseGeocodeUseCase } from '../api/useCases'
import type { GeofenceMapArgs } from '../launchContext'
import { positionOf } from '../positions'

/** A label of the service's list. `text` is the owner's own word for a place of type "Other". */
export type FenceType = { label: string; text: string | null }

/** A place that is being added or edited. */
export type Fence = {
  centre: LatLng | null
  /** Metres. */
  radius: number
  /** That of the centre; empty while it is not known. */
  address: string
  lookUp: 'done' | 'running' | 'failed'
  /** The suggested stoppage that the centre was taken from. */
  recommendationId: number | null
  /** A text is the service's own word for a saved place, which the owner hasn't touched. */
  type: FenceType | string | null
}

export type PickedPlace = {
  position: LatLng
  /** Looked up unless given. */
  address?: string
  recommendationId?: number | null
}

export type GeofenceEditorEvent =
  | ({ kind: 'GeofenceLocationPicked' } & PickedPlace)
  | { kind: 'GeofenceRadiusChanged'; radius: number }
  | { kind: 'GeofenceTypeChoice'; type: FenceType }

export class GeofenceEditorController extends StateHolder<GeofenceEditorEvent, Fence> {
  /** Goes on when the map has gone: a place that is being saved waits for it. */
  #lookUp = Promise.resolve('')

  constructor({ latitude, longitude, radius, address, fenceType, recommendationId }: Start) {
    super({
      centre: positionOf({ lat: latitude, lng: longitude }),
      radius: radius ?? 500,
      address: address ?? '',
      lookUp: 'done',
      recommendationId: recommendationId ?? null,
      type: fenceType || null,
    })
  }

  protected async onEvent(event: GeofenceEditorEvent) {
    switch (event.kind) {
      case 'GeofenceRadiusChanged':
        return this.emit({ ...this.state, radius: event.radius })
      case 'GeofenceTypeChoice':
        return this.emit({ ...this.state, type: event.type })
      case 'GeofenceLocationPicked':
        return this.#moveTo(event)
    }
  }

  /** Empty unless it comes in so many milliseconds. After a failure it is looked up again. */
  async addressWithin(patienceMs: number): Promise<string> {
    const { centre, address, lookUp } = this.state
    if (lookUp === 'done') return address
    if (lookUp === 'failed') this.#lookUp = foundAddress(centre!)
    const patience = new Promise<string>(over => setTimeout(over, patienceMs, ''))
    return Promise.race([this.#lookUp, patience])
  }

  async #moveTo({ position: centre, address, recommendationId = null }: PickedPlace) {
    const isLatest = this.newRequest()
    const place = { ...this.state, centre, recommendationId }
    if (address !== undefined) return this.emit({ ...place, address, lookUp: 'done' })
    this.#lookUp = foundAddress(centre)
    this.emit({ ...place, address: '', lookUp: 'running' })
    const found = await this.#lookUp
    if (isLatest()) this.emit({ ...this.state, address: found, lookUp: found ? 'done' : 'failed' })
  }
}

type Start = Pick<
  GeofenceMapArgs,
  'latitude' | 'longitude' | 'radius' | 'address' | 'fenceType' | 'recommendationId'
>

/** Empty where there is none, for whatever reason. */
async function foundAddress(centre: LatLng): Promise<string> {
  try {
    return (await addressAt(centre)) ?? ''
  } catch (error) {
    reportError(error)
    return ''
  }
}

/** Empty where the service knows of no place; nothing when it doesn't answer. */
export async function addressAt({ lat, lng }: LatLng, signal?: AbortSignal) {
  const places = dataOrNull(await ReverseGeocodeUseCase.call({ lat, long: lng }, { signal }))?.list
  return places && (places[0]?.address ?? '')
}
