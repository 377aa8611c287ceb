import type { RouteTable } from '../toolkit/navigator'
import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { UnbuiltPage } from '../widgets/UnbuiltPage'
import { AddEntryScreen } from './entries/AddEntryScreen'
import { EntrySavedScreen } from './entries/EntrySavedScreen'
import { ExpenseEntryScreen } from './entries/ExpenseEntryScreen'
import { ExpenseSummaryPage } from './entries/ExpenseSummaryPage'
import { type LedgerRoutes, routePrefix } from './routes'

const pages = routeTable<LedgerRoutes>(
  {
    home_page: () => <ExpenseSummaryPage />,
    entry_screen: edited => <AddEntryScreen {...edited} />,
    expense_entry_screen: proposal => <ExpenseEntryScreen {...proposal} />,
    entry_saved_screen: () => <EntrySavedScreen />,
    add_party_screen: () => <UnbuiltPage />,
    existing_party_home_screen: () => <UnbuiltPage />,
    single_party_pending_screen: () => <UnbuiltPage />,
    ledger_screen: () => <UnbuiltPage />,
    payment_received_screen: () => <UnbuiltPage />,
    settle_amount_screen: () => <UnbuiltPage />,
  },
  buildUndefinedRoutePage,
  routePrefix,
)

/** The home's name stands without the others' prefix. */
export const generateLedgerRoute: RouteTable = (name, args) =>
  pages(name === 'home_page' ? routePrefix + name : name, args)
