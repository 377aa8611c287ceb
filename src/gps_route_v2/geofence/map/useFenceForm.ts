import { useRef, useState } from 'react'
import { useHolder, useHolderListener } from '../../../toolkit/scope'
import { ToastService } from '../../../widgets/toastService'
import type { GeofenceMapArgs } from '../../launchContext'
import { GeofenceCreateController } from '../geofenceCreateController'
import { GeofenceEditorController } from '../geofenceEditorController'
import { mapEvents } from '../geofenceEvents'
import { useMapExits } from '../geofenceFlow'

export type FenceForm = ReturnType<typeof useFenceForm>

/** The name of a place, and its saving. */
export function useFenceForm(args: GeofenceMapArgs, needsType: boolean) {
  const { requestKind, fenceName = '', interactive, onNameSaved, onSaved } = args
  const editor = useHolder(GeofenceEditorController)
  const geofences = useHolder(GeofenceCreateController)
  const exits = useMapExits()
  const [name, setName] = useState(fenceName)
  const [nameError, setNameError] = useState('')
  const [typeMissing, setTypeMissing] = useState(false)
  const isSaved = useRef(false)
  const isUpdate = requestKind === 'updatePut'

  useHolderListener(geofences, next => {
    if (!('from' in next) || next.from !== editor || isSaved.current) return
    if (next.kind === 'GeofenceSaveFailed') return setNameError(next.message)
    isSaved.current = true
    const { lat, long: lng, radius, type, subType } = next.order
    const saved = next.order.name!
    exits.leaveSaved(isUpdate ? 'Place updated successfully!' : 'Location alert set successfully!')
    onSaved?.({ name: saved, position: { lat, lng }, radius, type: type || subType || undefined })
    onNameSaved?.(saved)
  })

  const save = () => {
    const { centre, radius, address, recommendationId, type } = editor.state
    const typed = name.trim()
    if (needsType && !type) return setTypeMissing(true)
    if (!typed) return setNameError('Enter name for this location')
    if (!centre) {
      return ToastService.show(
        interactive ? 'Please choose a place on the map' : 'Location is not available',
      )
    }
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    mapEvents.saving(radius, type?.text ?? null, type?.label ?? null)
    geofences.add({
      kind: isUpdate ? 'GeofenceUpdateSubmitted' : 'GeofenceCreateSubmitted',
      from: editor,
      order: {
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
      },
    })
  }

  return {
    name,
    setName(text: string) {
      setName(text)
      const isLong = text.length > 50
      setNameError(isLong ? 'Name can’t  be more than 50 characters' : '')
    },
    nameError,
    typeMissing,
    forgetErrors() {
      setNameError('')
      setTypeMissing(false)
    },
    save,
  }
}
