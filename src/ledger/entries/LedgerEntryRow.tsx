import { formatAmountWithCommas } from '../../core/formats'
import type { LedgerEntry } from '../api/entries'
import incomeIcon from '../assets/icons/green_icon_QV.svg'
import expenseIcon from '../assets/icons/grey_icon_QV.svg'

/** What an entry is for, and what came in or went out. */
export function LedgerEntryRow({ entry }: { entry: LedgerEntry }) {
  const isIncome = entry.category === 'Income'
  const amount = Number.parseFloat(entry.amount ?? '0')
  return (
    <span className="flex w-full items-center gap-12 text-left">
      <img src={isIncome ? incomeIcon : expenseIcon} alt="" className="size-32" />
      <span className="min-w-0 grow">
        <span className="medium-14 block truncate">{entry.title_text ?? entry.type}</span>
        {entry.vehicle_no && (
          <span className="regular-12 block wrap-anywhere text-grey">{entry.vehicle_no}</span>
        )}
      </span>
      <span className="medium-16 shrink-0 text-right">
        <span className={isIncome ? 'text-success' : ''}>
          {isIncome ? '+' : '-'}₹
          {Number.isNaN(amount) ? entry.amount : formatAmountWithCommas(amount)}
        </span>
        {entry.created_by === 'SYSTEM' && (
          <span className="medium-10 ml-auto block w-fit rounded-4 bg-brand-soft px-4 text-brand">
            AUTO
          </span>
        )}
      </span>
    </span>
  )
}
