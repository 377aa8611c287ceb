import { useRef, useState } from 'react'
import { dataOrNull, mayHaveArrived, Refusal, RestError } from '../../../core/rest/apiResult'
import { useHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { failureText } from '../../../widgets/LoadView'
import { ToastService } from '../../../widgets/toastService'
import type { GeofenceRequest } from '../../api/geofences'
import { FetchAllGeofencesUseCase } from '../../api/useCases'
import type { GeofenceMapArgs } from '../../launchContext'
import { GeofenceCreateController, type GeofenceOrder } from '../geofenceCreateController'
import { type FenceType, GeofenceEditorController } from '../geofenceEditorController'
import { mapEvents } from '../geofenceEvents'
import { useMapExits } from '../geofenceFlow'
import {
  fetchLocationTypes,
  GeofenceLocationTypesController,
  typeNamed,
} from './geofenceLocationTypesController'

/** So long saving waits for the address of the place. */
const ADDRESS_MS = 3000

const NO_TYPE = 'Not saved: the type of this place could not be checked. Please try again.'

type SaveFailure = {
  text: string
  /** The place must be another one first. */
  needsChange: boolean
}

/** What has gone out of a form. */
type Sent = {
  /** The name by which the service knows the place. */
  name: string | null
  /** Orders for the place as it stands in the form. */
  orders: GeofenceOrder[]
  /** Got no answer, and may have been carried out. */
  inDoubt?: GeofenceOrder
}

/** Saves the place on the map. Its answer counts although it may come late, or when the owner has left. */
export function useSaving(args: GeofenceMapArgs, needsType: boolean) {
  const { requestKind, fenceName = '', onNameSaved, onSaved } = args
  const isUpdate = requestKind === 'updatePut'
  const editor = useHolder(GeofenceEditorController)
  const types = useHolder(GeofenceLocationTypesController)
  const geofences = useHolder(GeofenceCreateController)
  const exits = useMapExits()
  const [isSaving, setSaving] = useState(false)
  const [failure, setFailure] = useState<SaveFailure | null>(null)
  const [sent] = useState<Sent>({ name: isUpdate ? fenceName : null, orders: [] })
  const isOpen = useRef(true)
  useOpened(() => () => {
    isOpen.current = false
  })

  /** The place as it stands now, with what has yet to be looked up. */
  async function completed(name: string): Promise<GeofenceRequest> {
    const { centre, radius, recommendationId, type: held } = editor.state
    const [type, address, isKnown] = await Promise.all([
      typeof held === 'string' ? formOf(held, types) : held,
      editor.addressWithin(ADDRESS_MS),
      sent.inDoubt && isHeld(sent.inDoubt),
    ])
    if (isKnown) sent.name = (await sent.inDoubt!.place).name!
    const chosen = needsType ? type : null
    mapEvents.saving(radius, chosen?.text ?? null, chosen?.label ?? null)
    return {
      lat: centre!.lat,
      long: centre!.lng,
      name,
      radius,
      prevName: sent.name,
      address,
      id: recommendationId,
      geofenceName: null,
      subType: type?.text,
      type: type?.label,
    }
  }

  function fail(error: unknown) {
    const text = error instanceof UnknownType && !error.offline ? NO_TYPE : failureText(error)
    setSaving(false)
    if (!isOpen.current) return ToastService.show(text)
    setFailure({ text, needsChange: error instanceof Refusal && !error.response })
  }

  function save(name: string) {
    setFailure(null)
    setSaving(true)
    const order: GeofenceOrder = { name, place: completed(name) }
    sent.orders.push(order)
    const stop = geofences.subscribe(next => {
      if (!('order' in next) || next.order !== order) return
      if (next.kind === 'GeofenceSaveFailed') {
        if (mayHaveArrived(next.error)) sent.inDoubt = order
        if (sent.orders.at(-1) === order) fail(next.error)
        return
      }
      stop()
      const { lat, long: lng, radius, type, subType } = next.place
      sent.name = name
      if (sent.orders.includes(order)) {
        sent.orders = []
        exits.leaveSaved(isUpdate, isOpen.current)
      }
      onSaved?.({ name, position: { lat, lng }, radius, type: type || subType || undefined })
      onNameSaved?.(name)
    })
    geofences.add({ kind: isUpdate ? 'GeofenceUpdateSubmitted' : 'GeofenceCreateSubmitted', order })
  }

  return {
    isSaving,
    failure,
    save,
    /** The place is another one now. */
    changed() {
      sent.orders = []
      setFailure(null)
    },
  }
}

/** A type that the owner hasn't touched goes out as it came: only the service's list tells in which form. */
async function formOf(
  word: string,
  { state }: GeofenceLocationTypesController,
): Promise<FenceType> {
  const isLoaded = state.kind === 'GeofenceLocationTypesLoaded'
  try {
    return typeNamed(word, isLoaded ? state.data : await fetchLocationTypes())
  } catch {
    throw new UnknownType()
  }
}

/** Nothing was sent. */
class UnknownType extends RestError {
  constructor() {
    super('connection', 'The types of places did not come')
  }
}

async function isHeld(order: GeofenceOrder): Promise<boolean> {
  const place = await order.place.catch(() => null)
  if (!place) return false // it never went out
  const { name, lat, long, radius } = place
  const held = dataOrNull(await FetchAllGeofencesUseCase.call())?.geofences.find(
    fence => fence.name === name,
  )
  if (held?.radius !== radius) return false
  const [heldLong = NaN, heldLat = NaN] = held.centerLocation
  return Math.hypot(heldLong - long, heldLat - lat) < 0.0001 // the service may round them
}
