import { ToastMessageRow } from './ToastMessageRow'
import { showToast } from './toast'

type ToastLook = {
  /** Pixels from the edge that `alignment` names. */
  offset?: number
  alignment?: 'top' | 'bottom'
  fullWidth?: boolean
  brandIcon?: boolean
}

/** Shows a message for two seconds. A new one replaces only that of the same toast. */
export class OverlayToast {
  #remove?: () => void

  show(
    message: string,
    { offset = 56, alignment = 'bottom', fullWidth = false, brandIcon = true }: ToastLook = {},
  ): void {
    this.#remove?.()
    this.#remove = showToast(
      <ToastMessageRow message={message} showBrandIcon={brandIcon} />,
      2000,
      { edge: alignment, offset, wide: fullWidth },
    )
  }
}
