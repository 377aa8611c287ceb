import { ShieldCheck } from 'lucide-react'
import type { ReactNode } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import { useHolderState } from '../../toolkit/scope'
import { failureText } from '../../widgets/LoadView'
import { Spinner } from '../../widgets/Spinner'
import type { ProfitLossSummary } from '../api/entries'
import incomeIcon from '../assets/icons/green_icon_QV.svg'
import expenseIcon from '../assets/icons/grey_icon_QV.svg'
import { paleWhileBusy } from '../KeptLoad'
import type { ProfitLossController } from './useOwnLedger'

type SummaryHeaderProps = {
  rangeName: string
  totals: ProfitLossController
  summary?: ProfitLossSummary
  onRetry: () => void
  /** Chooses the vehicle that the totals are for. */
  children: ReactNode
}

export function SummaryHeader(header: SummaryHeaderProps) {
  const { rangeName, totals, summary, onRetry, children } = header
  const state = useHolderState(totals)
  const isProfit = summary && (summary.profit ?? !summary.balance?.startsWith('-'))
  const look = !summary ? 'bg-line' : isProfit ? 'bg-success-soft' : 'bg-danger-soft'
  const tone = isProfit ? 'text-success' : 'text-danger'
  return (
    <div className={`flex flex-col gap-8 px-16 pt-12 pb-16 transition-colors ${look}`}>
      <div className="flex items-center justify-between gap-8">
        <h2 className="medium-18 max-w-full shrink-0">{rangeName} Summary</h2>
        {summary && (
          // Without room for the words, the shield stands alone.
          <p className="medium-14 flex h-24 flex-row-reverse flex-wrap content-start items-center gap-x-4 gap-y-8 overflow-hidden text-dim">
            <ShieldCheck size={20} className={tone} aria-hidden />
            <span className="whitespace-nowrap">100% Secure</span>
          </p>
        )}
      </div>
      {children}
      <div
        aria-live="polite"
        aria-busy={!!summary && state.kind === 'ProfitLossLoading'}
        className={`flex min-h-164 flex-col justify-center gap-8 ${paleWhileBusy}`}
      >
        {state.kind === 'ProfitLossFailed' ? (
          <div className="medium-14 rounded-6 bg-white p-16 text-center">
            <p>{failureText(state.error, 'The totals could not be loaded.')}</p>
            <button type="button" className="min-h-44 px-24 text-brand" onClick={onRetry}>
              Retry
            </button>
          </div>
        ) : summary ? (
          <Totals summary={summary} result={isProfit ? 'Profit' : 'Loss'} tone={tone} />
        ) : (
          <Spinner className="mx-auto size-36 text-brand" />
        )}
      </div>
    </div>
  )
}

function Totals(props: { summary: ProfitLossSummary; result: string; tone: string }) {
  const { balance, total_expense, total_income } = props.summary
  return (
    <>
      <div className="flex min-h-92 flex-col items-center justify-center rounded-6 bg-white">
        <span className={`medium-14 ${props.tone}`}>{props.result}</span>
        <span className="medium-24 max-w-full truncate">{rupees(balance)}</span>
      </div>
      <div className="flex gap-8">
        <Total label="Expense" amount={total_expense} icon={expenseIcon} />
        <Total label="Income" amount={total_income} icon={incomeIcon} />
      </div>
    </>
  )
}

const Total = (total: { label: string; amount: string | null; icon: string }) => (
  <div className="flex min-w-0 grow basis-0 items-center justify-between gap-4 rounded-8 bg-white py-8 pr-8 pl-16">
    <p className="max-w-full shrink-0">
      <span className="medium-12 block">{total.label}</span>
      <span className="regular-18 block truncate">{rupees(total.amount)}</span>
    </p>
    <img src={total.icon} alt="" className="h-32 w-32 min-w-0" />
  </div>
)

function rupees(amount: string | null): string {
  const number = Number.parseFloat(amount ?? '')
  return Number.isNaN(number) ? '-' : `₹${formatAmountWithCommas(number)}`
}
