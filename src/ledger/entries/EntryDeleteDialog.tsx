/*
 * Asks before an entry is deleted and reports the outcome through the result of its page. Yes
 * sends the deletion and puts a spinner in place of both buttons, so that it cannot be tapped
 * twice.
 */
import { useState } from 'react'
import { follow } from '../../core/rest/changes'
import { usePage } from '../../toolkit/navigator'
import { CenteredDialog } from '../../widgets/CenteredDialog'
import { Spinner } from '../../widgets/Spinner'
import { showSnackBar } from '../../widgets/snackBar'
import { DeleteTransactionApi, type LedgerEntry } from '../api/entries'
import { canSendAgain, deletionFailureText } from '../bookChanges'
import { LedgerEntryRow } from './LedgerEntryRow'

/** Closes with whether the entry was deleted, or with nothing when the owner thinks better of it. */
export function EntryDeleteDialog({ entry }: { entry: LedgerEntry }) {
  const page = usePage<boolean>()
  const [isDeleting, setDeleting] = useState(false)
  function deleteEntry() {
    setDeleting(true)
    // A failure that can be sent again brings Yes and No back. Other failures close with false,
    // which the entry list treats like No: the entry stays in the list.
    const failed = (error: unknown) => {
      showSnackBar(deletionFailureText(error, 'entry'))
      if (canSendAgain(error)) setDeleting(false)
      else page.close(false)
    }
    // Not awaited: the two callbacks carry on once the outcome is known, and close the dialog or
    // revive it.
    void follow(DeleteTransactionApi.deleteTransaction(entry.id!), () => page.close(true), failed)
  }
  return (
    <CenteredDialog title="Delete entry">
      <div className="rounded-6 bg-danger-soft p-12">
        <LedgerEntryRow entry={entry} />
      </div>
      <p className="medium-14 text-center">Are you sure you want to delete this entry?</p>
      {isDeleting ? (
        <Spinner className="mx-auto size-44 text-brand" />
      ) : (
        <div className="medium-14 flex gap-8 *:min-h-44 *:grow *:basis-0 *:rounded-8 *:border">
          <button type="button" className="border-brand text-brand" onClick={deleteEntry}>
            Yes
          </button>
          <button type="button" className="border-danger text-danger" onClick={() => page.close()}>
            No
          </button>
        </div>
      )}
    </CenteredDialog>
  )
}
