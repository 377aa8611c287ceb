/*
 * Draws the save button, which shows a spinner for its label and ignores taps while a save is
 * running.
 */
import { AppButton } from '../../../widgets/AppButton'
import { Spinner } from '../../../widgets/Spinner'

type SaveButtonProps = {
  label: string
  disabled?: boolean
  isSaving?: boolean
  onTap: () => void
}

/**
 * The aria-label still names the button while the spinner stands in for the text.
 */
export const SaveButton = ({
  label,
  disabled = false,
  isSaving = false,
  onTap,
}: SaveButtonProps) => (
  <AppButton.filled
    aria-label={label}
    className={disabled ? 'bg-line text-muted' : ''}
    onTap={disabled || isSaving ? undefined : onTap}
  >
    {isSaving ? <Spinner className="size-24 text-white" /> : label}
  </AppButton.filled>
)
