/*
 * Draws a sheet with a question, a No button and a confirm button, and lets one answer through. An
 * answer disarms both buttons but doesn't close the sheet: that is up to the caller, who may do it
 * at once or when the work is done. The close button goes its own way to onClose, past that guard.
 */
import { TriangleAlert } from 'lucide-react'
import { useRef, useState } from 'react'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { Spinner } from '../../widgets/Spinner'

type WarningConfirmSheetProps = {
  title: string
  message: string
  confirmText: string
  /** What the owner agrees to can't be undone. */
  danger?: boolean
  /** What he has agreed to is under way. */
  isBusy?: boolean
  /** Only the first answer counts. */
  onCancel: () => void
  /**
   * The caller closes the sheet after this, and can show a spinner through isBusy until then.
   */
  onConfirm: () => void
  /** Runs after the close button has closed the sheet. */
  onClose: () => void
}

/** Asks the owner before something that he may regret. */
export function WarningConfirmSheet({
  title,
  message,
  confirmText,
  danger = false,
  isBusy = false,
  onCancel,
  onConfirm,
  onClose,
}: WarningConfirmSheetProps) {
  // A ref changes at once, while the state shows its new value after the next render. With the
  // state alone, a quick second tap could still get through.
  const armed = useRef(true)
  const [answered, setAnswered] = useState(false)
  const answer = (act: () => void) => () => {
    // The buttons are marked with aria-disabled, which doesn't stop clicks, so this check has to.
    // Both share the ref, so a No after a Yes is dropped too.
    if (!armed.current) return
    armed.current = false
    setAnswered(true)
    act()
  }
  // The confirm button has an aria-label so that it keeps its name while the spinner stands in for
  // its text.
  return (
    <CloseableBottomSheet
      onClose={onClose}
      header={
        <span
          className={`-mt-25 flex size-50 items-center justify-center rounded-full border-5 border-white text-white ${danger ? 'bg-alert' : 'bg-amber'}`}
        >
          <TriangleAlert size={24} aria-hidden />
        </span>
      }
    >
      <h2 className="semiBold-18 px-20 pt-40 text-center wrap-anywhere">{title}</h2>
      <p className="regular-16 px-20 pt-4 pb-40 text-center">{message}</p>
      <div className={`flex gap-16 px-16 pb-24 ${answered ? 'opacity-50' : ''}`}>
        <button
          type="button"
          aria-disabled={answered}
          className="app-button app-button-outlined flex-1 border-ink text-ink"
          onClick={answer(onCancel)}
        >
          No
        </button>
        <button
          type="button"
          aria-disabled={answered}
          aria-label={confirmText}
          className={`app-button app-button-filled flex-1 ${danger ? 'bg-alert' : ''}`}
          onClick={answer(onConfirm)}
        >
          {isBusy ? <Spinner className="size-24 text-white" /> : confirmText}
        </button>
      </div>
    </CloseableBottomSheet>
  )
}
