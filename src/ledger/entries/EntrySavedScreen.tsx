/*
 * Confirms that a new entry was recorded and offers two ways on. The back arrow and Done both
 * leave through finish for the home page, while Add New Entry puts the entry screen in the place
 * of this one. Of these, only the two buttons log an event here.
 */
import { CircleCheck } from 'lucide-react'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { LedgerEvents } from '../ledgerAnalytics'
import { useLedgerRoutes } from '../routes'
import { TrustBadge } from '../TrustBadge'

/** A new entry is in the khata. */
export function EntrySavedScreen() {
  const routes = useLedgerRoutes()
  const finish = () => routes.openAlone('home_page')
  useOpened(() => LedgerEvents.screenView('expense_entry_success_v1'))
  return (
    <PageFrame
      appBar={<AppBar title="Recorded Successfully" onBack={finish} />}
      footer={
        <div>
          <TrustBadge />
          <div className="flex gap-16 p-16">
            <AppButton.outlined
              label="Done"
              onTap={() => {
                // The event goes out first, since finish leaves this screen.
                LedgerEvents.done()
                finish()
              }}
            />
            <AppButton.filled
              label="Add New Entry"
              onTap={() => {
                LedgerEvents.addNewEntry()
                routes.replace('entry_screen')
              }}
            />
          </div>
        </div>
      }
    >
      <p
        role="status"
        className="medium-18 m-16 flex min-h-295 flex-col items-center justify-center gap-20 rounded-6 bg-success-soft p-16 text-center text-success"
      >
        <CircleCheck size={72} strokeWidth={1.5} aria-hidden />
        <span>
          Apki entry khate mei
          <br />
          jod di gayi h
        </span>
      </p>
    </PageFrame>
  )
}
