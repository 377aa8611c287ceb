import { useRef, useState } from 'react'
import { useHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { ToastService } from '../../../widgets/toastService'
import type { GeofenceRequest } from '../../api/geofences'
import type { GeofenceMapArgs } from '../../launchContext'
import { GeofenceCreateController } from '../geofenceCreateController'
import { GeofenceEditorController } from '../geofenceEditorController'
import { mapEvents } from '../geofenceEvents'
import { useMapExits } from '../geofenceFlow'

const LONGEST_NAME = 50
const TOO_LONG = 'Name can’t  be more than 50 characters'

export type FenceForm = ReturnType<typeof useFenceForm>

/** The name of a place, and its saving. */
export function useFenceForm(args: GeofenceMapArgs, needsType: boolean) {
  const { requestKind, fenceName = '', interactive, onNameSaved, onSaved } = args
  const editor = useHolder(GeofenceEditorController)
  const geofences = useHolder(GeofenceCreateController)
  const exits = useMapExits()
  const [name, setName] = useState(fenceName)
  const [nameError, setNameError] = useState('')
  /** Why the last order was not carried out, which may work now. */
  const [saveError, setSaveError] = useState('')
  const [savesWithoutType, setSavesWithoutType] = useState(0)
  const [isSaving, setSaving] = useState(false)
  const isSaved = useRef(false)
  const isOpen = useRef(true)
  const isUpdate = requestKind === 'updatePut'

  useOpened(() => () => {
    isOpen.current = false
  })

  /** The answer counts although the owner may have left the map by then. */
  const send = (order: GeofenceRequest) => {
    const stop = geofences.subscribe(next => {
      if (!('order' in next) || next.order !== order) return
      stop()
      setSaving(false)
      if (isSaved.current) return
      if (next.kind === 'GeofenceSaved') return finish(order)
      if (!isOpen.current) ToastService.show(next.message)
      else if (next.kind === 'GeofenceSaveRefused') setNameError(next.message)
      else setSaveError(next.message)
    })
    geofences.add({ kind: isUpdate ? 'GeofenceUpdateSubmitted' : 'GeofenceCreateSubmitted', order })
  }

  const finish = ({ lat, long: lng, radius, type, subType, name: saved }: GeofenceRequest) => {
    isSaved.current = true
    const message = isUpdate ? 'Place updated successfully!' : 'Location alert set successfully!'
    exits.leaveSaved(message, isOpen.current)
    onSaved?.({ name: saved!, position: { lat, lng }, radius, type: type || subType || undefined })
    onNameSaved?.(saved!)
  }

  const save = () => {
    const { centre, radius, address, recommendationId, type } = editor.state
    const typed = name.trim()
    if (needsType && !type) return setSavesWithoutType(savesWithoutType + 1)
    if (!typed) return setNameError('Enter name for this location')
    if (typed.length > LONGEST_NAME) return setNameError(TOO_LONG)
    if (!centre) {
      return ToastService.show(
        interactive ? 'Please choose a place on the map' : 'Location is not available',
      )
    }
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    const chosen = needsType ? type : null
    setSaveError('')
    setSaving(true)
    mapEvents.saving(radius, chosen?.text ?? null, chosen?.label ?? null)
    send({
      lat: centre.lat,
      long: centre.lng,
      name: typed,
      radius,
      prevName: isUpdate ? fenceName : null,
      address,
      id: recommendationId,
      geofenceName: null,
      subType: type?.text,
      type: type?.label,
    })
  }

  return {
    name,
    setName(text: string) {
      setName(text)
      setNameError(text.length > LONGEST_NAME ? TOO_LONG : '')
      setSaveError('')
    },
    nameError,
    saveError,
    savesWithoutType,
    forgetErrors() {
      setNameError('')
      setSaveError('')
      setSavesWithoutType(0)
    },
    isSaving,
    save,
  }
}
