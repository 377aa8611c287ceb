/*
 * Holds the name a user types for a geofence, checks it, and passes a sound one on to useSaving.
 * Centre, radius and type live in the shared editor, which is watched here so that an edit there
 * also ends an earlier failure.
 */
import { useState } from 'react'
import { useHolder, useHolderListener } from '../../../toolkit/scope'
import { ToastService } from '../../../widgets/toastService'
import type { GeofenceMapArgs } from '../../launchContext'
import { GeofenceEditorController } from '../geofenceEditorController'
import { useSaving } from './useSaving'

export type FenceForm = ReturnType<typeof useFenceForm>

/** What the owner says of a place, and its saving. Nothing can be changed meanwhile. */
export function useFenceForm(args: GeofenceMapArgs, needsType: boolean) {
  const editor = useHolder(GeofenceEditorController)
  const { save, changed, isSaving, failure } = useSaving(args, needsType)
  const [name, setName] = useState(args.fenceName ?? '')
  const [nameError, setNameError] = useState('')
  const [savesWithoutType, setSavesWithoutType] = useState(0)
  // Compared by identity: a new centre object counts as another place even with equal coordinates.
  // Editor changes outside these three keys leave the sent orders and the failure alone.
  useHolderListener(editor, (fence, before) => {
    if (fence.type !== before.type) setSavesWithoutType(0)
    const isSame = (['centre', 'radius', 'type'] as const).every(key => fence[key] === before[key])
    if (!isSame) changed()
  })
  return {
    name,
    setName(text: string) {
      setName(text)
      // An emptied field shows no fault while typing; the missing name is reported on saving.
      setNameError(text && faultIn(text))
      changed()
    },
    nameError,
    saveError: failure?.text ?? '',
    needsChange: failure?.needsChange ?? false,
    savesWithoutType,
    isSaving,
    save() {
      const { centre, type } = editor.state
      // Counts up instead of setting a flag, so a second try without a type is a new value too: 0,
      // 1, 2, and back to 0 once the type changes.
      if (needsType && !type) return setSavesWithoutType(savesWithoutType + 1)
      const typed = name.trim()
      const fault = faultIn(typed)
      if (fault) return setNameError(fault)
      if (!centre) {
        return ToastService.show(
          args.interactive ? 'Please choose a place on the map' : 'Location is not available',
        )
      }
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
      save(typed)
    },
  }
}

function faultIn(name: string): string {
  if (!name) return 'Enter name for this location'
  return name.length > 50 ? 'Name can’t  be more than 50 characters' : ''
}
