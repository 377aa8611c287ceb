import type { ReactNode } from 'react'
import { AppButton } from '../../../widgets/AppButton'
import { DashedBorderPainter } from '../../../widgets/painters'

type MediaUploadTileProps = {
  label: string
  icon: ReactNode
  /** Shows the icon alone. */
  isSmall?: boolean
  className?: string
  onTap: () => void
}

export const MediaUploadTile = ({
  label,
  icon,
  isSmall = false,
  className = 'text-brand',
  onTap,
}: MediaUploadTileProps) => (
  <AppButton
    aria-label={isSmall ? label : undefined}
    className={`medium-14 relative shrink-0 flex-col gap-8 rounded-12 bg-brand-soft ${isSmall ? 'size-84' : 'min-h-108 w-full'} ${className}`}
    onTap={onTap}
  >
    <DashedBorderPainter />
    {icon}
    {!isSmall && <span className="text-brand">{label}</span>}
  </AppButton>
)
