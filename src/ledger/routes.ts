import { useRoutes } from '../toolkit/routes'
import type { LedgerEntry, LedgerVehicle } from './api/entries'
import type { Settlement } from './api/payments'

export type EditedEntry = {
  entry: LedgerEntry
  /** Known of an entry that itself doesn't tell them. They only go out when the owner picks anew. */
  shown?: { date?: Date; vehicle?: LedgerVehicle }
}

/** A party that the owner has picked or added. */
export type PartyChoice = { id: string; name: string }

/** A party as its own screens open. */
export type PartyArgs = {
  partyId: number
  partyName: string
  phoneNumber: string
  pendingAmount: number
}

/** What an amount of money is for. */
export type SettleArgs =
  | { kind: 'party'; partyId: number; pendingAmount: number }
  | { kind: 'trip'; tripId: number; pendingAmount: number }
  | { kind: 'payment'; partyId: number; paymentId: number; date: string | null; amount: number }

/** How the settle screen ends once the owner has saved something there, or deletes its payment. */
export type SettleOutcome = { saved: Settlement } | { deletion: Promise<unknown> }

export type LedgerRoutes = {
  /** With a day it shows that alone, and proposes no entries: the owner looks for one. */
  home_page: { day: Date } | undefined
  /** Without an entry it takes a new one. */
  entry_screen: EditedEntry | undefined
  /** `onAdded` hears that the proposal has become an entry, or may have. */
  expense_entry_screen: { entry: LedgerEntry; onAdded: () => void }
  entry_saved_screen: undefined
  /** Closes with the new party, a `PartyChoice`. */
  add_party_screen: undefined
  existing_party_home_screen: undefined
  single_party_pending_screen: PartyArgs
  ledger_screen: PartyArgs
  payment_received_screen: { partyId: number; pendingAmount: number }
  /** Closes with a `SettleOutcome`. */
  settle_amount_screen: SettleArgs
}

export const routePrefix = 'android/torvique/vorn2/'
export const useLedgerRoutes = () => useRoutes<LedgerRoutes>(routePrefix)
