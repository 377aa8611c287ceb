import { useState } from 'react'
import { useOpened } from '../../../toolkit/useOpened'
import type { SellListingStore } from '../listing/sellListingStore'
import { type FormStep, formSteps } from './formSteps'

const PHOTOS = formSteps.length - 1
/** Tiles with what the seller can't change, less the contact that comes last. */
const FIXED = 4

/** Leads the seller from step to step. A new listing shows them as he gets there, and ends with his contact. */
export function useFormSteps(
  listing: SellListingStore,
  opensPhotos: boolean,
  askForContact: () => void,
) {
  const isNew = listing.mode === 'asEntry'
  const isDone = ({ selection }: FormStep) => listing.state.doneSteps.has(selection)
  const wasDone = ({ selection }: FormStep) => listing.passedSteps.has(selection)
  const isFilledIn = () => formSteps.every(isDone)
  const firstFrom = (start: number, isPast = isDone) => {
    const step = formSteps.findIndex((step, i) => i >= start && !isPast(step))
    return step < 0 ? PHOTOS : step
  }
  const [reached, setReached] = useState(() => (isNew ? firstFrom(0, wasDone) : PHOTOS))
  const [open, setOpen] = useState<number | null>(() => {
    if (isNew || !isFilledIn()) return firstFrom(0)
    return opensPhotos || !listing.hasPhotos ? PHOTOS : null
  })
  const [isAsked, setIsAsked] = useState(!isNew || formSteps.every(wasDone))
  const finish = () => {
    setIsAsked(true)
    askForContact()
  }
  useOpened(() => {
    if (isNew && isFilledIn()) finish()
  })
  return {
    shown: formSteps.slice(0, reached + 1),
    open,
    setOpen,
    /** Of ten. */
    progress: FIXED + reached + 1 + Number(isAsked),
    next(step: number) {
      if (!isNew) return setOpen(null)
      if (step === PHOTOS) return finish()
      const following = firstFrom(step + 1)
      setReached(reached => Math.max(reached, following))
      setOpen(following)
    },
  }
}
