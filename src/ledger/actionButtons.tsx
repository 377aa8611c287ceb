/*
 * Gives the khata a primary and a secondary button, both built on `AppButton.filled`. The primary
 * one is disabled by withholding `onTap`, the secondary one differs by its colours.
 */
import type { ReactNode } from 'react'
import { AppButton } from '../widgets/AppButton'

type ActionButtonProps = {
  label: string
  icon?: ReactNode
  onTap: () => void
}
type PrimaryActionButtonProps = ActionButtonProps & { disabled?: boolean }

export const PrimaryActionButton = (button: PrimaryActionButtonProps) => (
  <AppButton.filled
    label={button.label}
    leading={button.icon}
    onTap={button.disabled ? undefined : button.onTap}
  />
)

export const SecondaryActionButton = ({ label, icon, onTap }: ActionButtonProps) => (
  <AppButton.filled label={label} leading={icon} onTap={onTap} className="bg-line text-ink" />
)
