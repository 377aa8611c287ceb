/** Turns while the owner waits. Sized and coloured by `className`. */
export function Spinner({ className = 'size-36 text-brand' }: { className?: string }) {
  return (
    <svg viewBox="0 0 36 36" role="status" aria-label="Loading" className={`spinner ${className}`}>
      <circle cx="18" cy="18" r="16" />
    </svg>
  )
}
