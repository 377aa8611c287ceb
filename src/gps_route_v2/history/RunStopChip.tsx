import { compactDuration } from './durations'

const looks = {
  RUN: {
    label: 'Run-time',
    fill: 'bg-success-soft',
    text: 'text-[#007000]',
    selected: 'border-safe',
  },
  STOP: {
    label: 'Stop-time',
    fill: 'bg-danger-soft',
    text: 'text-[#c8052a]',
    selected: 'border-alert',
  },
}

/** How much the truck drove, or stood. */
export function RunStopChip({
  kind,
  value,
  detail,
  selected,
  onTap,
}: {
  kind: keyof typeof looks
  value: string
  /** A duration as the service writes it. */
  detail: string
  selected: boolean
  onTap: () => void
}) {
  const look = looks[kind]
  return (
    <button
      type="button"
      aria-pressed={selected}
      className={`flex flex-1 flex-col rounded-12 border px-12 py-8 text-left ${look.fill} ${selected ? look.selected : 'border-transparent'}`}
      onClick={onTap}
    >
      <span className={`medium-12 ${look.text}`}>{look.label}</span>
      <span className="flex flex-wrap items-baseline gap-x-4">
        <span className="medium-14">{value}</span>
        <span className="medium-12 text-dim">{compactDuration(detail)}</span>
      </span>
    </button>
  )
}
