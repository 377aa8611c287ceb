import type { ReactNode } from 'react'

type MarketChipProps = { label: string; picture?: ReactNode; isMarked: boolean }

/** One of several that a truck can be. */
export const MarketChip = ({ label, picture, isMarked }: MarketChipProps) => (
  <li
    aria-current={isMarked || undefined}
    className="medium-12 flex min-h-46 min-w-0 flex-col items-center justify-center gap-8 rounded-8 border border-line bg-white p-6 text-muted aria-[current]:border-brand aria-[current]:bg-brand-soft aria-[current]:text-brand"
  >
    {picture}
    <span className="max-w-full truncate">{label}</span>
  </li>
)
