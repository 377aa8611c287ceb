import { useRef } from 'react'

const TAP_LOCK_MS = 1000

type PrimaryActionButtonProps = {
  label: string
  disabled?: boolean
  onTap: () => void
  className?: string
}

/** Takes one tap at a time, also when the page is drawn anew meanwhile: a second one might pay twice. */
export function PrimaryActionButton(props: PrimaryActionButtonProps) {
  const { label, disabled, onTap, className = '' } = props
  const tappedAt = useRef(-Infinity)
  return (
    <button
      type="button"
      disabled={disabled}
      className={`app-button app-button-filled ${className}`}
      onClick={({ timeStamp }) => {
        if (timeStamp - tappedAt.current < TAP_LOCK_MS) return
        tappedAt.current = timeStamp
        onTap()
      }}
    >
      {label}
    </button>
  )
}
