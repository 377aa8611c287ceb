import { AppButton } from '../../../widgets/AppButton'

type SaveButtonProps = { label: string; disabled: boolean; onTap: () => void }

export const SaveButton = ({ label, disabled, onTap }: SaveButtonProps) => (
  <AppButton.filled
    label={label}
    className={disabled ? 'bg-line text-muted' : ''}
    onTap={disabled ? undefined : onTap}
  />
)
