import type { ReactNode } from 'react'
import { usePage } from '../toolkit/navigator'
import crossIcon from './assets/icons/crossIcon.svg'

type CloseableBottomSheetProps = {
  children: ReactNode
  /** Runs after the close button has closed the sheet. */
  onClose?: () => void
  /** Lies over the panel, centred, from its top edge on. */
  header?: ReactNode
  panelColor?: string
}

/** The frame of a sheet: a close button above a panel whose content scrolls when it is too tall. */
export function CloseableBottomSheet({
  children,
  onClose,
  header,
  panelColor = 'white',
}: CloseableBottomSheetProps) {
  const page = usePage()
  return (
    <div className="pointer-events-none flex min-h-0 flex-col">
      <div className="flex h-60 shrink-0 justify-end">
        <button
          type="button"
          aria-label="Close"
          className="pointer-events-auto mt-12 mr-8 flex size-40 items-center justify-center"
          onClick={() => {
            page.close()
            onClose?.()
          }}
        >
          <img src={crossIcon} alt="" className="size-24" />
        </button>
      </div>
      <div className="pointer-events-auto relative flex min-h-0 flex-col">
        <div
          // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
          tabIndex={0}
          className="min-h-0 overflow-y-auto rounded-t-12 pb-[env(safe-area-inset-bottom)] -outline-offset-2"
          style={{ background: panelColor }}
        >
          {children}
        </div>
        {header && <div className="absolute top-0 left-1/2 -translate-x-1/2">{header}</div>}
      </div>
    </div>
  )
}
