/*
 * Maps the ledger's route names to the pages they build. The screens are wrapped in lateScreen
 * around dynamic imports, and the table passes a route's arguments on to its page as props. The
 * exported function is the way in: it puts the prefix before the home's name, leaves other names
 * as they are and asks the table for the page.
 */
import { lateScreen } from '../toolkit/lateScreen'
import type { RouteTable } from '../toolkit/navigator'
import { routeTable } from '../toolkit/routes'
import { AppBar } from '../widgets/AppBar'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { PageFrame } from '../widgets/PageFrame'
import { PartyListScreen } from './parties/latePartyList'
import { type LedgerRoutes, routePrefix } from './routes'

/**
 * These wrappers are made once, at module level. Made inside a route's function, each build would
 * yield a new component type, and React would remount the screen and lose its state.
 */
const ExpenseSummaryPage = lateScreen(
  async () => (await import('./entries/ExpenseSummaryPage')).ExpenseSummaryPage,
)
const AddEntryScreen = lateScreen(
  async () => (await import('./entries/AddEntryScreen')).AddEntryScreen,
)
const ExpenseEntryScreen = lateScreen(
  async () => (await import('./entries/ExpenseEntryScreen')).ExpenseEntryScreen,
)
const EntrySavedScreen = lateScreen(
  async () => (await import('./entries/EntrySavedScreen')).EntrySavedScreen,
)
const AddPartyScreen = lateScreen(
  async () => (await import('./parties/AddPartyScreen')).AddPartyScreen,
)
const SinglePartyPendingScreen = lateScreen(
  async () => (await import('./parties/SinglePartyPendingScreen')).SinglePartyPendingScreen,
)
const PartyLedgerScreen = lateScreen(
  async () => (await import('./parties/PartyLedgerScreen')).PartyLedgerScreen,
)
const PaymentReceivedPage = lateScreen(
  async () => (await import('./parties/PaymentReceivedPage')).PaymentReceivedPage,
)
const SettleAmountScreen = lateScreen(
  async () => (await import('./parties/SettleAmountScreen')).SettleAmountScreen,
)

const pages = routeTable<LedgerRoutes>(
  {
    home_page: opensOn => <ExpenseSummaryPage {...opensOn} />,
    entry_screen: edited => <AddEntryScreen {...edited} />,
    expense_entry_screen: proposal => <ExpenseEntryScreen {...proposal} />,
    entry_saved_screen: () => <EntrySavedScreen />,
    add_party_screen: () => <AddPartyScreen />,
    existing_party_home_screen: () => (
      <PageFrame appBar={<AppBar title="Party Khata" />}>
        <PartyListScreen />
      </PageFrame>
    ),
    // The arguments are spread, so their fields become single props: a partyId of 7 arrives as the
    // prop partyId, not inside a party object. Renaming a field in the route's arguments therefore
    // renames a prop of the screen.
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
