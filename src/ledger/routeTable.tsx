import type { RouteTable } from '../toolkit/navigator'
import { routeTable } from '../toolkit/routes'
import { AppBar } from '../widgets/AppBar'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { PageFrame } from '../widgets/PageFrame'
import { AddEntryScreen } from './entries/AddEntryScreen'
import { EntrySavedScreen } from './entries/EntrySavedScreen'
import { ExpenseEntryScreen } from './entries/ExpenseEntryScreen'
import { ExpenseSummaryPage } from './entries/ExpenseSummaryPage'
import { AddPartyScreen } from './parties/AddPartyScreen'
import { PartyLedgerScreen } from './parties/PartyLedgerScreen'
import { PartyListScreen } from './parties/PartyListScreen'
import { PaymentReceivedPage } from './parties/PaymentReceivedPage'
import { SettleAmountScreen } from './parties/SettleAmountScreen'
import { SinglePartyPendingScreen } from './parties/SinglePartyPendingScreen'
import { type LedgerRoutes, routePrefix } from './routes'

const pages = routeTable<LedgerRoutes>(
  {
    home_page: () => <ExpenseSummaryPage />,
    entry_screen: edited => <AddEntryScreen {...edited} />,
    expense_entry_screen: proposal => <ExpenseEntryScreen {...proposal} />,
    entry_saved_screen: () => <EntrySavedScreen />,
    add_party_screen: () => <AddPartyScreen />,
    existing_party_home_screen: () => (
      <PageFrame appBar={<AppBar title="Party Khata" />}>
        <PartyListScreen />
      </PageFrame>
    ),
    single_party_pending_screen: party => <SinglePartyPendingScreen {...party} />,
    ledger_screen: party => <PartyLedgerScreen {...party} />,
    payment_received_screen: party => <PaymentReceivedPage {...party} />,
    settle_amount_screen: args => <SettleAmountScreen {...args} />,
  },
  buildUndefinedRoutePage,
  routePrefix,
)

/** The home's name stands without the others' prefix. */
export const generateLedgerRoute: RouteTable = (name, args) =>
  pages(name === 'home_page' ? routePrefix + name : name, args)
