/** A picture whose shape fills with green: from its foot up, or from its middle to the right. */
export function GaugeIcon({
  picture,
  label,
  percent,
  vertical = false,
}: {
  picture: string
  label: string
  percent: number
  vertical?: boolean
}) {
  const filled = vertical ? percent : 50 + percent / 2
  return (
    <span
      role="img"
      aria-label={`${label} ${percent}%`}
      className="inline-grid h-11 shrink-0"
      style={{
        mask: `url("${picture}") center / contain no-repeat`,
        background: `linear-gradient(${vertical ? 'to top' : 'to right'}, var(--color-safe) ${filled}%, #c5c9d3 ${filled}%)`,
      }}
    >
      <img src={picture} alt="" className="invisible h-11" />
    </span>
  )
}
