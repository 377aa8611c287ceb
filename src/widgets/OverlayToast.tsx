import { showOverlay } from './overlay'
import { ToastMessageRow } from './ToastMessageRow'

type ToastLook = {
  /** Pixels from the edge that `alignment` names. */
  offset?: number
  alignment?: 'top' | 'bottom'
  fullWidth?: boolean
  brandIcon?: boolean
}

/** A dark card over the pages for two seconds. A new message replaces only the same toast's card. */
export class OverlayToast {
  #remove?: () => void

  show(
    message: string,
    { offset = 56, alignment = 'bottom', fullWidth = false, brandIcon = true }: ToastLook = {},
  ): void {
    this.#remove?.()
    this.#remove = showOverlay(
      <div className="absolute inset-x-16 flex justify-center" style={{ [alignment]: offset }}>
        <div
          role="alert"
          className={`min-w-0 rounded-6 bg-black px-16 py-10 ${fullWidth ? 'grow' : ''}`}
        >
          <ToastMessageRow message={message} showBrandIcon={brandIcon} />
        </div>
      </div>,
      2000,
    )
  }
}
