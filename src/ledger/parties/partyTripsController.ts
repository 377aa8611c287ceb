import { loads } from '../../toolkit/requestHolder'
import { useHolder } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { fetchOtherTrips, fetchPartyTrips } from '../api/parties'
import { useKept } from '../KeptLoad'

/** The trips of one party, or of none. The party's screen shares them with those that it opens. */
export class PartyTripsController extends loads(
  'PartyTrips',
  (partyId: number, closed: AbortSignal) =>
    partyId === 0 ? fetchOtherTrips(closed) : fetchPartyTrips(partyId, closed),
) {}

/** What the party owes now, or what it owed when its screen opened. Asks again after a failure. */
export function usePendingAmount(party: { partyId: number; pendingAmount: number }): number {
  const trips = useHolder(PartyTripsController)
  const summary = useKept(trips)
  useOpened(() => {
    if (trips.state.kind === 'PartyTripsFailed') trips.send(party.partyId)
  })
  return summary ? (summary.totalPendingAmount ?? 0) : party.pendingAmount
}
