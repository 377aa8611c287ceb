import { MarketplaceSession } from '../marketplaceSession'

type BuySellToggleProps = {
  current: 'buy' | 'sell'
  /** Leads to the other side. */
  onTap: () => void
}

/** Leads from buying to selling and back, where the host wants it. */
export function BuySellToggle({ current, onTap }: BuySellToggleProps) {
  if (!MarketplaceSession.isToggle) return null
  const side = (name: typeof current, label: string) => (
    <span
      className={`flex min-h-28 flex-1 items-center justify-center rounded-full px-6 ${name === current ? 'bg-ink text-white' : ''}`}
    >
      {label}
    </span>
  )
  return (
    <button
      type="button"
      className="medium-14 min-h-48 shrink-0 px-8 max-[340px]:px-2"
      onClick={onTap}
    >
      <span className="flex min-w-112 rounded-full bg-line p-2 max-[340px]:min-w-0">
        {side('buy', 'खरीदें')}
        {side('sell', 'बेचें')}
      </span>
    </button>
  )
}
