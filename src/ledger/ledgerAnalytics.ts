import { AnalyticsTracker, HostEventSender } from '../core/analytics'
import type { LedgerEntry } from './api/entries'

/** The ledger's events have no entity. */
const tracker = new AnalyticsTracker('expense_manager', ({ entity, ...event }) =>
  HostEventSender(event),
)

export type LedgerScreen =
  | 'expense_summary'
  | 'expense_onboarding'
  | 'expense_add_entry_v1'
  | 'expense_edit_entry'
  | 'expense_entry_success_v1'

const bottom = { category: 'bottom_nav' }
const details = { category: 'ledger_details' }
const trip = { category: 'trip_section' }

const filtered = (value: string | null | undefined) => ({ pairs: { filter_value: value } })

export const LedgerEvents = {
  screenView: (screen: LedgerScreen) => tracker.trackScreenView(screen),
  back: () => tracker.trackEvent('back_btn', 'expense_summary', { category: 'top_nav' }),
  addEntry: (screen: LedgerScreen) => tracker.trackEvent('add_entry_btn', screen, bottom),
  addNewEntry: () => tracker.trackEvent('add_new_entry_btn', 'expense_entry_success_v1', bottom),
  done: () => tracker.trackEvent('done_btn', 'expense_entry_success_v1', bottom),

  expense: () => tracker.trackEvent('expense_btn', 'expense_add_entry_v1'),
  tripIncome: () => tracker.trackEvent('trip_income_btn', 'expense_add_entry_v1'),
  expenseType: (screen: LedgerScreen, type: string) =>
    tracker.trackEvent('expense_type_btn', screen, {
      category: 'expense_section',
      ...filtered(type),
    }),
  tripOrigin: (screen: LedgerScreen) => tracker.trackEvent('trip_origin_btn', screen, trip),
  tripDestination: (screen: LedgerScreen) => tracker.trackEvent('trip_dest_btn', screen, trip),
  amount: (screen: LedgerScreen) => tracker.trackEvent('amount_btn', screen),
  calendar: (screen: LedgerScreen) =>
    tracker.trackEvent('calender_btn', screen, {
      category: screen === 'expense_summary' ? 'top_nav' : '',
    }),

  vehicleSelect: (
    screen: LedgerScreen,
    value: string | null | undefined,
    vehicleId?: string | null,
  ) =>
    tracker.trackEvent('vehicle_select_btn', screen, {
      category: 'vehicle_section',
      vehicleId,
      ...filtered(value),
    }),
  vehicleSearch: (screen: LedgerScreen, vehicleId: string | null) =>
    tracker.trackEvent('vehicle_search', screen, { category: 'vehicle_section', vehicleId }),

  entryClick: ({ category }: LedgerEntry) =>
    tracker.trackEvent('ledger_entry_click', 'expense_summary', {
      ...details,
      pairs: { entry_type: category },
    }),
  entryDelete: (isDeleted: boolean) =>
    tracker.trackEvent('ledger_entry_delete', 'expense_summary', {
      ...details,
      pairs: { delete_confirm: isDeleted },
    }),
  scroll: () =>
    tracker.trackEvent('ledger_scroll_btn', 'expense_summary', { ...details, action: 'scroll' }),
  expand: () => tracker.trackEvent('ledger_expand_btn', 'expense_summary', details),
  filterType: (name: string) =>
    tracker.trackEvent('ledger_filter1', 'expense_summary', { ...details, ...filtered(name) }),
  filterCategory: (name: string) =>
    tracker.trackEvent('ledger_filter2', 'expense_summary', { ...details, ...filtered(name) }),

  /** What the owner does with an entry that the service proposes. */
  proposal: (
    event: 'trigger_swipe' | 'trigger_edit' | 'trigger_close',
    { id }: LedgerEntry,
    category?: string,
  ) =>
    tracker.trackEvent(event, 'expense_summary', {
      category: 'trigger',
      pairs: { card_catagory: category, txn_id: id ?? 0 },
    }),
}
