import type { ReactNode } from 'react'
import { CloseableBottomSheet } from './CloseableBottomSheet'

type PictureSheetProps = {
  /** A round picture in a white ring, half above the sheet's top edge. */
  badge?: ReactNode
  /** A picture above the title. */
  picture?: ReactNode
  title: ReactNode
  text?: ReactNode
  /** The buttons, side by side and of equal width. */
  children?: ReactNode
  onClose?: () => void
}

export function PictureSheet({
  badge,
  picture,
  title,
  text,
  children,
  onClose,
}: PictureSheetProps) {
  return (
    <CloseableBottomSheet
      onClose={onClose}
      header={badge && <div className="-translate-y-1/2 rounded-full bg-white p-5">{badge}</div>}
    >
      <div
        className={`flex flex-col items-center px-16 pb-24 text-center ${badge ? 'pt-40' : 'pt-24'}`}
      >
        {picture && <div className="mb-16">{picture}</div>}
        <h2 className="medium-18">{title}</h2>
        {text && <p className="regular-16 mt-8">{text}</p>}
        {children && <div className="mt-32 flex w-full gap-16 *:flex-1">{children}</div>}
      </div>
    </CloseableBottomSheet>
  )
}
