/** Marks what the app has only lately learned to do. */
export function NewBadge({ className = '' }: { className?: string }) {
  return (
    <span
      className={`medium-10 rounded-6 border border-white bg-alert px-4 text-white ${className}`}
    >
      New
    </span>
  )
}
