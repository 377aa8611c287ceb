import { X } from 'lucide-react'
import { useEffect, useEffectEvent } from 'react'
import { onForegroundChange } from '../platform/foreground'
import { openSettings } from '../platform/links'
import { type OpenPage, type PageOpener, usePage } from '../toolkit/navigator'

export type PermissionPopupContent = {
  title?: string
  message: string
  /** Of the left button, which closes the pop-up with `false`. Without a text it is a cross. */
  secondaryLabel: string
  primaryLabel: string
  /** Decides itself whether the pop-up closes. */
  onPrimary: (popup: OpenPage<boolean>) => void
  /** The owner left the app, as for the phone's settings, or is back. */
  onForegroundChange?: (inForeground: boolean, popup: OpenPage<boolean>) => void
}

/** Asks the owner to allow something. Only its buttons and the back key close it. */
export function showPermissionPopup(
  navigator: PageOpener,
  content: PermissionPopupContent,
): OpenPage<boolean> {
  return navigator.push<boolean>({ sheet: true, view: <PermissionPopup {...content} /> })
}

/** Leads to the phone's settings, which alone can still allow it. */
export const showSettingsPopup = (
  navigator: PageOpener,
  content: Pick<PermissionPopupContent, 'message'> & Partial<PermissionPopupContent>,
) =>
  showPermissionPopup(navigator, {
    secondaryLabel: '',
    primaryLabel: 'Open Settings',
    onPrimary(popup) {
      popup.close(true)
      void openSettings('app')
    },
    ...content,
  })

function PermissionPopup(content: PermissionPopupContent) {
  const { title, message, secondaryLabel, primaryLabel, onPrimary } = content
  const popup = usePage<boolean>()
  const onForeground = useEffectEvent((inForeground: boolean) =>
    content.onForegroundChange?.(inForeground, popup),
  )
  useEffect(() => onForegroundChange(inForeground => onForeground(inForeground)), [])
  const button = 'medium-16 flex min-h-48 min-w-48 items-center px-12 text-left text-brand'
  return (
    <div
      role="dialog"
      aria-modal
      aria-label={title ?? message}
      className="absolute inset-0 flex items-center justify-center bg-black/54 px-40 py-24"
    >
      <div className="max-h-full w-full max-w-400 overflow-y-auto rounded-[24px] bg-white px-24 pt-24 pb-12">
        {title && <h2 className="medium-16 mb-8">{title}</h2>}
        <p className="regular-14">{message}</p>
        <div className="-mx-12 mt-12 flex justify-between gap-8">
          <button
            type="button"
            aria-label={secondaryLabel || 'Close'}
            className={button}
            onClick={() => popup.close(false)}
          >
            {secondaryLabel || <X size={20} />}
          </button>
          <button type="button" className={button} onClick={() => onPrimary(popup)}>
            {primaryLabel}
          </button>
        </div>
      </div>
    </div>
  )
}
