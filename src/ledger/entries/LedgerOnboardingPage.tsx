import { CirclePlus } from 'lucide-react'
import { useNavigator } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import money from '../assets/icons/money.svg'
import { LedgerEvents } from '../ledgerAnalytics'
import { useLedgerRoutes } from '../routes'

/** Stands in for a khata that is still empty. */
export function LedgerOnboardingPage() {
  const navigator = useNavigator()
  const { open } = useLedgerRoutes()
  useOpened(() => LedgerEvents.screenView('expense_onboarding'))
  return (
    <PageFrame
      appBar={
        <AppBar
          title="Expense Manager"
          onBack={() => {
            LedgerEvents.back()
            navigator.leaveModule()
          }}
        />
      }
    >
      <div className="flex flex-col gap-24 p-16">
        <img src={money} alt="" className="w-full" />
        <AppButton.filled
          label="Add Entry"
          leading={<CirclePlus size={22} />}
          onTap={() => {
            LedgerEvents.addEntry('expense_onboarding')
            open('entry_screen')
          }}
        />
      </div>
    </PageFrame>
  )
}
