import { SquareCheck } from 'lucide-react'
import type { ProfitLossSummary } from '../api/entries'
import { LedgerEvents } from '../ledgerAnalytics'

/** As the service takes it. Both are absent until the owner chooses. */
export type LedgerFilter = { categories?: string; types?: string }

const ledgerEntryTypes = ['All', 'Income', 'Expense']
/** The totals come in this order. */
const ledgerExpenseCategories = ['Diesel', 'Toll', 'Kisht', 'Driver', 'Other']

type LedgerFilterPanelProps = {
  filter: LedgerFilter
  summary?: ProfitLossSummary
  onChanged: (filter: LedgerFilter) => void
}

export function LedgerFilterPanel({ filter, summary, onChanged }: LedgerFilterPanelProps) {
  const { categories: type = 'All', types: category } = filter
  const total = Number.parseFloat(
    summary?.expense[ledgerExpenseCategories.indexOf(category ?? '')]?.total_sum ?? '',
  )
  const chip = 'option-tile medium-14 min-h-40 text-brand aria-pressed:font-semibold'
  return (
    <section aria-label="Filter" className="px-16 pb-8">
      <div className="mb-8 flex flex-wrap items-baseline justify-between">
        <h2 className="medium-18">Ledger</h2>
        {!Number.isNaN(total) && (
          <p className="medium-14">
            Total {category} Expense : {Math.round(total)}
          </p>
        )}
      </div>
      <div className="flex gap-8">
        {ledgerEntryTypes.map(name => (
          <button
            key={name}
            type="button"
            aria-pressed={name === type}
            className={`flex min-w-fit grow basis-0 items-center justify-center gap-6 px-6 ${chip}`}
            onClick={() => {
              onChanged({ categories: name, types: name === 'Expense' ? 'All' : name })
              LedgerEvents.filterType(name)
            }}
          >
            {name === type && <SquareCheck size={16} aria-hidden />}
            {name}
          </button>
        ))}
      </div>
      {type === 'Expense' && (
        <div className="no-scrollbar mt-8 flex gap-6 overflow-x-auto">
          {ledgerExpenseCategories.map(name => (
            <button
              key={name}
              type="button"
              aria-pressed={name === category}
              className={`grow px-6 ${chip}`}
              onClick={() => {
                LedgerEvents.filterCategory(name)
                onChanged({ categories: 'Expense', types: name })
              }}
            >
              {name}
            </button>
          ))}
        </div>
      )}
    </section>
  )
}
