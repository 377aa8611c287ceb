import { AppButton } from '../../widgets/AppButton'

type MarketplacePrimaryButtonProps = {
  label: string
  /** Without it the button is pale, and taps do nothing. */
  onTap?: () => void
  className?: string
}

export const MarketplacePrimaryButton = ({
  label,
  onTap,
  className = '',
}: MarketplacePrimaryButtonProps) => (
  <AppButton.filled label={label} onTap={onTap} className={`bold-16 ${className}`} />
)
