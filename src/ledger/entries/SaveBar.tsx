import { AppButton } from '../../widgets/AppButton'
import { Spinner } from '../../widgets/Spinner'
import { SavingGuard } from '../SavingGuard'
import { TrustBadge } from '../TrustBadge'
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
  return (
    <div className="bg-white">
      {form.warning ? (
        <p role="alert" className="medium-14 bg-danger-soft px-16 py-8 text-center text-danger">
          {form.warning}
        </p>
      ) : (
        <TrustBadge />
      )}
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
