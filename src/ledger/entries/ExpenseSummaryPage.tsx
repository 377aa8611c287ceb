import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { Tabs } from '../../widgets/Tabs'
import { pickDateRange } from '../calendar/pickDate'
import { LedgerEvents } from '../ledgerAnalytics'
import { PartyListScreen } from '../parties/latePartyList'
import { OwnLedger } from './OwnLedger'
import { rangeLabel } from './rangeNames'
import { useOwnLedger } from './useOwnLedger'
import { useProposals } from './useProposals'

const tabs = [
  { key: 'own', label: 'Apna Khata' },
  { key: 'party', label: 'Party Khata' },
] as const

/** The home of the khata. */
export function ExpenseSummaryPage({ day }: { day?: Date }) {
  const navigator = useNavigator()
  const ledger = useOwnLedger(day)
  const { range, show } = ledger
  const [tab, setTab] = useState<(typeof tabs)[number]['key']>('own')
  useOpened(() => LedgerEvents.screenView('expense_summary'))
  useProposals(tab === 'own' && !day)

  async function changeRange() {
    LedgerEvents.calendar('expense_summary')
    const range = await pickDateRange(navigator, ledger.range)
    if (range) show({ range })
  }
  return (
    <PageFrame
      appBar={
        <AppBar
          onBack={() => {
            LedgerEvents.back()
            navigator.leaveModule()
          }}
        >
          {tab === 'own' && (
            <button
              type="button"
              className="medium-14 mr-12 flex min-h-44 items-center gap-6 rounded-6 bg-brand-soft px-12"
              onClick={changeRange}
            >
              {rangeLabel(range)}
              <ChevronDown size={16} aria-hidden />
            </button>
          )}
        </AppBar>
      }
    >
      <div className="flex h-full flex-col">
        <Tabs label="Khata" tabs={tabs} selected={tab} onSelect={setTab} className="medium-16">
          {tab === 'own' ? <OwnLedger ledger={ledger} /> : <PartyListScreen />}
        </Tabs>
      </div>
    </PageFrame>
  )
}
