import { type ReactNode, useId, useLayoutEffect, useRef } from 'react'
import { usePage } from '../toolkit/navigator'

type CenteredDialogProps = {
  title: ReactNode
  children?: ReactNode
  /** `DialogButton`s, side by side at the end. */
  actions?: ReactNode
  /** How much higher its content may become. It stays where it is meanwhile. */
  spare?: string
}

/** The frame of a dialog, which `push({ sheet: true, view })` opens. A tap beside it closes it. */
export function CenteredDialog({ title, children, actions, spare = '0px' }: CenteredDialogProps) {
  const page = usePage()
  const titleId = useId()
  const frame = useRef<HTMLDivElement>(null)
  const dismiss = () => page.dismiss()
  useLayoutEffect(() => {
    if (!frame.current!.contains(document.activeElement)) frame.current!.focus()
  }, [])
  return (
    <div
      ref={frame}
      role="dialog"
      aria-modal
      aria-labelledby={titleId}
      tabIndex={-1}
      className="absolute inset-0 flex items-center justify-center bg-black/54 outline-none safe-area"
      onClick={event => event.target === frame.current && dismiss()}
      onKeyDown={event => event.key === 'Escape' && dismiss()}
    >
      <div
        className="m-24 flex max-h-[calc(100%-48px)] w-full max-w-320 flex-col gap-16 overflow-y-auto rounded-12 bg-white p-24 transition-[margin] duration-200"
        style={{ marginBottom: `calc(24px + ${spare})` }}
      >
        <h2 id={titleId} className="medium-18">
          {title}
        </h2>
        {children}
        {actions && <div className="-mx-8 -mb-12 flex flex-wrap justify-end">{actions}</div>}
      </div>
    </div>
  )
}

/** Closes its dialog, then does what it says. */
export function DialogButton({ label, onTap }: { label: string; onTap?: () => void }) {
  const page = usePage()
  return (
    <button
      type="button"
      className="medium-16 min-h-48 px-16 text-brand"
      onClick={() => {
        page.close()
        onTap?.()
      }}
    >
      {label}
    </button>
  )
}
