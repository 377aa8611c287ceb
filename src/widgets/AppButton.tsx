import { type CSSProperties, type ReactNode, useLayoutEffect, useRef } from 'react'

const TAP_LOCK_MS = 1000

type AppButtonProps = {
  label?: string
  leading?: ReactNode
  trailing?: ReactNode
  onTap?: () => void
  /** Replaces label, leading and trailing. */
  children?: ReactNode
  /** Utilities win over the button's own look. */
  className?: string
  /** For colours and sizes that a server sends. */
  style?: CSSProperties
  'aria-label'?: string
  /** Whether a switch is on. */
  'aria-pressed'?: boolean
}

/** A button that ignores further taps for a moment, until it is drawn anew. */
export function AppButton({
  label = 'Select',
  leading,
  trailing,
  onTap,
  children,
  className = '',
  style,
  'aria-label': ariaLabel,
  'aria-pressed': ariaPressed,
}: AppButtonProps) {
  const acceptedAt = useRef(-Infinity)
  useLayoutEffect(() => {
    acceptedAt.current = -Infinity
  })
  return (
    <button
      type="button"
      className={`app-button ${className}`}
      style={style}
      aria-label={ariaLabel}
      aria-pressed={ariaPressed}
      aria-disabled={!onTap || undefined}
      onClick={event => {
        if (!onTap || event.timeStamp - acceptedAt.current < TAP_LOCK_MS) return
        acceptedAt.current = event.timeStamp
        onTap()
      }}
    >
      {children ?? (
        <>
          {leading}
          {label && <span>{label}</span>}
          {trailing}
        </>
      )}
    </button>
  )
}

AppButton.filled = ({ className = '', ...button }: AppButtonProps) => (
  <AppButton className={`app-button-filled ${className}`} {...button} />
)

AppButton.outlined = ({ className = '', ...button }: AppButtonProps) => (
  <AppButton className={`app-button-outlined ${className}`} {...button} />
)

/**
 * For what nobody may confirm unread, such as an order to a truck. It takes no tap until its words can
 * have been read, also when they change while the sheet is open.
 */
AppButton.command = ({ label, className = '', ...button }: AppButtonProps & { label: string }) => (
  <AppButton.filled
    key={label}
    label={label}
    className={`app-button-command ${className}`}
    {...button}
  />
)

/** A picture to tap; `label` is what a screen reader says. */
type IconButtonProps = Pick<AppButtonProps, 'onTap' | 'children' | 'className' | 'aria-pressed'> & {
  label: string
}

AppButton.icon = ({ label, className = '', ...button }: IconButtonProps) => (
  <AppButton className={`size-48 shrink-0 ${className}`} aria-label={label} {...button} />
)

/** Looks smaller than a fingertip, and takes the taps beside it too. */
AppButton.smallIcon = ({ label, className = '', ...button }: IconButtonProps) => (
  <AppButton className={`app-button-small ${className}`} aria-label={label} {...button} />
)
