import { X } from 'lucide-react'
import { formatAmountWithCommas } from '../../core/formats'
import { AppButton } from '../../widgets/AppButton'
import type { LedgerEntry } from '../api/entries'
import incomeIcon from '../assets/icons/green_icon_QV.svg'
import expenseIcon from '../assets/icons/grey_icon_QV.svg'
import { LedgerDates } from '../calendar/ledgerDates'

type ProposalCardProps = { entry: LedgerEntry; onEdit: () => void; onClose: () => void }

/** An entry that the service has noticed by itself. */
export function ProposalCard({ entry, onEdit, onClose }: ProposalCardProps) {
  const { category, date, title_text, vehicle_no } = entry
  const isIncome = category === 'Income'
  const amount = Number.parseFloat(entry.amount ?? '')
  return (
    <article className="mx-40 rounded-6 bg-white pb-16">
      <div className="flex items-center justify-between pl-16">
        <h2 className="medium-14 py-8">
          Add this {category === 'Expense' ? 'Expense' : 'Trip'} for{' '}
          <span className="whitespace-nowrap">{date ?? LedgerDates.formatDate(new Date())}</span>
        </h2>
        <AppButton.icon label="Don’t add" className="text-muted" onTap={onClose}>
          <X size={20} />
        </AppButton.icon>
      </div>
      <div className="mx-16 flex min-h-54 items-center gap-8 rounded-6 border border-line p-8">
        <img src={isIncome ? incomeIcon : expenseIcon} alt="" className="size-24" />
        <p className="min-w-0 grow">
          <span className="regular-14 block truncate">{title_text}</span>
          {vehicle_no ? (
            <span className="regular-12 block wrap-anywhere text-dim">{vehicle_no}</span>
          ) : (
            <Missing />
          )}
        </p>
        {Number.isNaN(amount) ? (
          <Missing />
        ) : (
          <p className={`medium-16 shrink-0 ${isIncome ? 'text-success' : ''}`}>
            {isIncome ? '+' : '-'}₹{formatAmountWithCommas(Math.trunc(amount))}
          </p>
        )}
      </div>
      <div className="px-16 pt-16">
        <AppButton.outlined label="Edit & Add" onTap={onEdit} />
      </div>
    </article>
  )
}

const Missing = () => <span aria-hidden className="block h-18 w-70 shrink-0 rounded-6 bg-line" />
