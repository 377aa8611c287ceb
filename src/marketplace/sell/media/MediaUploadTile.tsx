import type { ReactNode } from 'react'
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
  <button
    type="button"
    aria-label={isSmall ? label : undefined}
    className={`medium-14 relative flex shrink-0 flex-col items-center justify-center gap-8 rounded-12 bg-brand-soft ${isSmall ? 'size-84' : 'min-h-108 w-full'} ${className}`}
    onClick={onTap}
  >
    <DashedBorderPainter />
    {icon}
    {!isSmall && <span className="text-brand">{label}</span>}
  </button>
)
