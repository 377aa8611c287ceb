import { useRef, useState } from 'react'
import { dataOf, mayHaveArrived, Refusal } from '../../../core/rest/apiResult'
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

type SaveFailure = {
  text: string
  /** The same order will not do. */
  isRefusal: boolean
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
  /** Those for the place as it stands here. */
  const orders = useRef<GeofenceOrder[]>([])
  /** The name by which the service knows the place. */
  const savedName = useRef(isUpdate ? fenceName : null)
  /** Got no answer, and may have been saved. */
  const lost = useRef<GeofenceRequest>(undefined)
  const isOpen = useRef(true)
  useOpened(() => () => {
    isOpen.current = false
  })

  const fail = (error: unknown, otherwise?: string) => {
    const text = failureText(error, otherwise)
    setSaving(false)
    if (!isOpen.current) return ToastService.show(text)
    setFailure({ text, isRefusal: error instanceof Refusal && !error.response })
  }

  const complete = async (place: GeofenceRequest): GeofenceOrder => {
    const [address, isKnown] = await Promise.all([
      editor.addressWithin(ADDRESS_MS),
      lost.current && isHeld(lost.current),
    ])
    if (isKnown) savedName.current = lost.current!.name!
    return { ...place, address, prevName: savedName.current }
  }

  const send = (place: GeofenceRequest) => {
    const order = complete(place)
    orders.current.push(order)
    const stop = geofences.subscribe(next => {
      if (!('order' in next) || next.order !== order) return
      if (next.kind === 'GeofenceSaveFailed') {
        if (mayHaveArrived(next.error)) lost.current = place
        if (orders.current.at(-1) === order) fail(next.error)
        return
      }
      stop()
      const { name, lat, long: lng, radius, type, subType } = place
      savedName.current = name!
      if (orders.current.includes(order)) exits.leaveSaved(isUpdate, isOpen.current)
      orders.current = []
      onSaved?.({ name: name!, position: { lat, lng }, radius, type: type || subType || undefined })
      onNameSaved?.(name!)
    })
    geofences.add({ kind: isUpdate ? 'GeofenceUpdateSubmitted' : 'GeofenceCreateSubmitted', order })
  }

  return {
    isSaving,
    failure,
    async save(name: string) {
      setFailure(null)
      setSaving(true)
      const { centre, radius, recommendationId, type: held } = editor.state
      try {
        const type = typeof held === 'string' ? await formOf(held, types) : held
        const chosen = needsType ? type : null
        mapEvents.saving(radius, chosen?.text ?? null, chosen?.label ?? null)
        send({
          lat: centre!.lat,
          long: centre!.lng,
          name,
          radius,
          id: recommendationId,
          geofenceName: null,
          subType: type?.text,
          type: type?.label,
        })
      } catch (error) {
        fail(error, 'Not saved: the type of this place could not be checked. Please try again.')
      }
    },
    /** The place is another one now. */
    changed() {
      orders.current = []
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
  return typeNamed(word, isLoaded ? state.data : await fetchLocationTypes())
}

async function isHeld({ name, lat, long, radius }: GeofenceRequest): Promise<boolean> {
  const held = dataOf(await FetchAllGeofencesUseCase.call())?.geofences.find(
    fence => fence.name === name,
  )
  if (held?.radius !== radius) return false
  const [heldLong = NaN, heldLat = NaN] = held.centerLocation
  return Math.hypot(heldLong - long, heldLat - lat) < 0.0001 // the service may round them
}
