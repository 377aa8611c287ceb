import { useState } from 'react'
import { AppButton } from '../../widgets/AppButton'
import { Spinner } from '../../widgets/Spinner'
import { ChangeFailure } from '../ChangeFailure'
import { useLedgerRoutes } from '../routes'
import { SavingGuard } from '../SavingGuard'
import { TrustBadge } from '../TrustBadge'
import { mayBeInKhata } from './transactionController'
import type { EntryForm } from './useEntryForm'

type SaveBarProps = {
  label: string
  form: EntryForm
  /** Also while the form is incomplete: the owner then hears what is missing. */
  onTap: () => void
  /** Something else speaks against saving. */
  isForbidden?: boolean
  /** Saving waits for something. */
  isWaiting?: boolean
}

export function SaveBar({ label, form, onTap, isForbidden, isWaiting }: SaveBarProps) {
  const isSaving = isWaiting || form.state.kind === 'TransactionLoading'
  const isReady = form.state.kind === 'TransactionValid' && !isForbidden
  if (mayBeInKhata(form.state)) return <Doubt day={form.draft.date ?? new Date()} />
  return (
    <div className="bg-white">
      <TrustBadge />
      <div className="flex min-h-80 items-center justify-center p-16">
        {isSaving ? (
          <>
            <Spinner />
            <SavingGuard />
          </>
        ) : (
          <AppButton.filled
            label={label}
            onTap={onTap}
            className={isReady ? '' : 'bg-[#d0d0d0] text-dim'}
          />
        )}
      </div>
    </div>
  )
}

function Doubt({ day }: { day: Date }) {
  const routes = useLedgerRoutes()
  const [sent] = useState(day) // the form can still be changed
  return (
    <div className="bg-white">
      <ChangeFailure>
        The entry may have been saved. Please look at your khata before you add it again.
      </ChangeFailure>
      <div className="p-16">
        <AppButton.filled
          label="Back to Khata"
          onTap={() => routes.openAlone('home_page', { day: sent })}
        />
      </div>
    </div>
  )
}
