/**
 * Draws a switch that keeps no state of its own: a tap hands the opposite of `value` to
 * `onToggle`, and the knob moves once the owner passes the new value back.
 */
type ToggleSwitchProps = {
  value: boolean
  onToggle: (value: boolean) => void
  /** What it switches, for screen readers. */
  label: string
}

export function ToggleSwitch({ value, onToggle, label }: ToggleSwitchProps) {
  return (
    <button
      type="button"
      role="switch"
      aria-checked={value}
      aria-label={label}
      className={`app-button-small h-28 w-48 rounded-full p-2 transition-colors duration-200 ${value ? 'bg-brand' : 'bg-muted'}`}
      onClick={() => onToggle(!value)}
    >
      <span
        className={`block size-24 rounded-full bg-white transition-transform duration-200 ${value ? 'translate-x-20' : ''}`}
      />
    </button>
  )
}
