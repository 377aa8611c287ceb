import { useRef, useState } from 'react'
import { Refusal } from '../../../core/rest/apiResult'
import { useHolder, useHolderListener } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { failureText } from '../../../widgets/LoadView'
import { ToastService } from '../../../widgets/toastService'
import type { GeofenceRequest } from '../../api/geofences'
import type { GeofenceMapArgs } from '../../launchContext'
import { GeofenceCreateController } from '../geofenceCreateController'
import { type FenceType, GeofenceEditorController } from '../geofenceEditorController'
import { mapEvents } from '../geofenceEvents'
import { useMapExits } from '../geofenceFlow'
import {
  fetchLocationTypes,
  GeofenceLocationTypesController,
  typeNamed,
} from './geofenceLocationTypesController'

const LONGEST_NAME = 50
const TOO_LONG = 'Name can’t  be more than 50 characters'
/** So long saving waits for the address of the place. */
const ADDRESS_MS = 3000

export type FenceForm = ReturnType<typeof useFenceForm>

/** The name of a place, and its saving. Nothing can be changed meanwhile. */
export function useFenceForm(args: GeofenceMapArgs, needsType: boolean) {
  const { requestKind, fenceName = '', interactive, onNameSaved, onSaved } = args
  const editor = useHolder(GeofenceEditorController)
  const geofences = useHolder(GeofenceCreateController)
  const exits = useMapExits()
  const orderFor = useOrder(needsType)
  const [name, setName] = useState(fenceName)
  const [nameError, setNameError] = useState('')
  /** Why the place was not saved as it stands here. */
  const [failure, setFailure] = useState<Failure | null>(null)
  const [savesWithoutType, setSavesWithoutType] = useState(0)
  const [isSaving, setSaving] = useState(false)
  /** Nothing once the owner has changed something since. */
  const sent = useRef<GeofenceRequest>(undefined)
  /** The name by which the service knows the place. */
  const savedName = useRef(requestKind === 'updatePut' ? fenceName : null)
  const isOpen = useRef(true)

  useOpened(() => () => {
    isOpen.current = false
  })
  const forgetFailure = () => {
    sent.current = undefined
    setFailure(null)
  }
  useHolderListener(editor, ({ centre, radius, type }, before) => {
    if (type !== before.type) setSavesWithoutType(0)
    if (centre !== before.centre || radius !== before.radius || type !== before.type)
      forgetFailure()
  })

  const fail = (error: unknown, otherwise?: string) => {
    const text = failureText(error, otherwise)
    setSaving(false)
    if (!isOpen.current) return ToastService.show(text)
    setFailure({ text, isRefusal: error instanceof Refusal && !error.response })
  }

  /** The answer counts although it may come late, or when the owner has left the map. */
  const send = (order: GeofenceRequest) => {
    sent.current = order
    const isUpdate = order.prevName !== null
    const stop = geofences.subscribe(next => {
      if (!('order' in next) || next.order !== order) return
      const isUnchanged = sent.current === order
      if (next.kind === 'GeofenceSaveFailed') return isUnchanged ? fail(next.error) : undefined
      stop()
      savedName.current = order.name!
      if (isUnchanged) exits.leaveSaved(isUpdate, isOpen.current)
      const { lat, long: lng, radius, type, subType } = order
      onSaved?.({
        name: order.name!,
        position: { lat, lng },
        radius,
        type: type || subType || undefined,
      })
      onNameSaved?.(order.name!)
    })
    geofences.add({ kind: isUpdate ? 'GeofenceUpdateSubmitted' : 'GeofenceCreateSubmitted', order })
  }

  const save = async () => {
    const { centre, type } = editor.state
    const typed = name.trim()
    if (needsType && !type) return setSavesWithoutType(savesWithoutType + 1)
    const fault = typed ? tooLong(typed) : 'Enter name for this location'
    if (fault) return setNameError(fault)
    if (!centre) {
      return ToastService.show(
        interactive ? 'Please choose a place on the map' : 'Location is not available',
      )
    }
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    forgetFailure()
    setSaving(true)
    try {
      send(await orderFor(typed, savedName.current))
    } catch (error) {
      fail(error, 'Not saved: the type of this place could not be checked. Please try again.')
    }
  }

  return {
    name,
    setName(text: string) {
      setName(text)
      setNameError(tooLong(text))
      forgetFailure()
    },
    nameError,
    saveError: failure?.text ?? '',
    isRefused: failure?.isRefusal ?? false,
    savesWithoutType,
    isSaving,
    save,
  }
}

type Failure = {
  text: string
  /** The same order will not do. */
  isRefusal: boolean
}

const tooLong = (name: string) => (name.length > LONGEST_NAME ? TOO_LONG : '')

/** What to save: the place with its address, if that comes in time. Fails where its type is not known. */
function useOrder(needsType: boolean) {
  const editor = useHolder(GeofenceEditorController)
  const types = useHolder(GeofenceLocationTypesController)
  /** One that the owner hasn't touched goes out as it came: only the service's list tells in which form. */
  const formOf = async (type: FenceType | string | null) => {
    if (typeof type !== 'string') return type
    const { state } = types
    const isLoaded = state.kind === 'GeofenceLocationTypesLoaded'
    return typeNamed(type, isLoaded ? state.data : await fetchLocationTypes())
  }
  return async (name: string, prevName: string | null): Promise<GeofenceRequest> => {
    const { centre, radius, recommendationId, type: held } = editor.state
    const [type, address] = await Promise.all([formOf(held), editor.addressWithin(ADDRESS_MS)])
    const chosen = needsType ? type : null
    mapEvents.saving(radius, chosen?.text ?? null, chosen?.label ?? null)
    return {
      lat: centre!.lat,
      long: centre!.lng,
      name,
      radius,
      prevName,
      address,
      id: recommendationId,
      geofenceName: null,
      subType: type?.text,
      type: type?.label,
    }
  }
}
