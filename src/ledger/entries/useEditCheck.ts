import { useState } from 'react'
import { loads } from '../../toolkit/requestHolder'
import { useHolderListener, useOwn } from '../../toolkit/scope'
import type { LedgerEntry } from '../api/entries'
import { type EditCheck, EditValidateApi } from '../api/parties'
import type { EntryDraft } from './entryDraft'

class EditValidateController extends loads(
  'EditValidate',
  EditValidateApi.validateEdit,
  'EditValidated',
) {}

/** The service says whether an edited trip can have this income and this advance. */
export function useEditCheck(entry: LedgerEntry | undefined, save: () => void) {
  const controller = useOwn(() => new EditValidateController())
  const [objection, setObjection] = useState<string | null>(null)
  const [savesNext, setSavesNext] = useState(false)
  useHolderListener(controller, state => {
    if (state.kind === 'EditValidateLoading') return
    const found = state.kind === 'EditValidated' ? state.data : null // a failed check forbids nothing
    setObjection(found)
    setSavesNext(false)
    if (savesNext && !found) save()
  })
  return {
    objection,
    savesNext,
    check(field: EditCheck['field'], { amount, advance }: EntryDraft) {
      if (!entry) return
      const id = String(entry.id ?? '')
      controller.send({ id, amount: amount || '0', advance: advance || '0', field })
    },
    /** Waits for a check that still runs. */
    saveOnceChecked() {
      if (controller.state.kind === 'EditValidateLoading') setSavesNext(true)
      else if (!objection) save()
    },
  }
}
