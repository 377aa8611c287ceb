import type { ReactNode } from 'react'
import { AppButton } from '../widgets/AppButton'

type ActionButtonProps = {
  label: string
  icon?: ReactNode
  disabled?: boolean
  onTap: () => void
}

export const PrimaryActionButton = ({ label, icon, disabled, onTap }: ActionButtonProps) => (
  <AppButton.filled label={label} leading={icon} onTap={disabled ? undefined : onTap} />
)

export const SecondaryActionButton = ({ label, icon, onTap }: ActionButtonProps) => (
  <AppButton.filled label={label} leading={icon} onTap={onTap} className="bg-line text-ink" />
)
