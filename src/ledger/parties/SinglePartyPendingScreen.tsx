/*
 * Shows what one party owes, with its unsettled trips in view and the settled ones behind a
 * button. The outer component provides the trips controller; the inner one sends the party's id
 * when the screen opens and again after book changes. The kept summary and the pending amount are
 * both read from that one holder, and the amount travels on to the screens opened from here. For
 * party 0 the settled rows come page by page from a request of their own, not from the summary.
 */
import { BellRing, ChevronDown, ChevronUp } from 'lucide-react'
import { useState } from 'react'
import { formatAmountWithCommas, formatCount } from '../../core/formats'
import { useNavigator } from '../../toolkit/navigator'
import { Provide, useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { pageOf, usePagingController } from '../../widgets/pagingController'
import { PrimaryActionButton, SecondaryActionButton } from '../actionButtons'
import { fetchOtherTripsPage, type PartyTripsSummary, type PendingTrip } from '../api/parties'
import { useBookChanges } from '../bookChanges'
import { KeptLoad, paleWhileBusy, useKept } from '../KeptLoad'
import { type PartyArgs, useLedgerRoutes } from '../routes'
import { TripSummaryRow } from './partyRows'
import { PartyTripsController, usePendingAmount } from './partyTripsController'
import { openTripSheet } from './TripBreakdownSheet'

/** What one party owes, trip by trip; party 0 are the trips without a party. */
export const SinglePartyPendingScreen = (party: PartyArgs) => (
  <Provide holders={[[PartyTripsController, () => new PartyTripsController()]]}>
    <PartyTripsScreen party={party} />
  </Provide>
)

/**
 * Has to be rendered below the Provide above, since it looks the controller up instead of making
 * one.
 */
function PartyTripsScreen({ party }: { party: PartyArgs }) {
  const { partyId, partyName } = party
  const { open } = useLedgerRoutes()
  const trips = useHolder(PartyTripsController)
  const summary = useKept(trips)
  // Read from the raw state, beside the kept summary, so that the total can be marked busy while a
  // request runs.
  const isBusy = useHolderState(trips).kind === 'PartyTripsLoading'
  // Opened with 1200 and no summary yet, the heading shows ".." while this is already 1200, so the
  // buttons have an amount to pass on.
  const pendingAmount = usePendingAmount(party)
  // One function serves the opening, the book changes and the retry, so all three ask for the same
  // party.
  const load = () => trips.send(partyId)
  useOpened(load)
  useBookChanges(load)
  return (
    <PageFrame
      appBar={
        <>
          <AppBar>
            {partyId !== 0 && (
              <button
                type="button"
                className="medium-14 flex min-h-44 items-center gap-6 px-12 text-brand"
                onClick={() => open('ledger_screen', { ...party, pendingAmount })}
              >
                <BellRing size={18} aria-hidden />
                Remind
              </button>
            )}
          </AppBar>
          <div className="px-16 pb-12">
            <h1 className="medium-20 wrap-anywhere">{partyName}</h1>
            <p className="regular-14">
              Total Pending amount:{' '}
              <b aria-busy={isBusy} className={`medium-16 text-success ${paleWhileBusy}`}>
                {summary?.totalPendingAmount == null
                  ? '..'
                  : `₹${formatAmountWithCommas(summary.totalPendingAmount)}`}
              </b>
            </p>
            <div className="mt-12 flex gap-12">
              {partyId !== 0 && (
                <PrimaryActionButton
                  label="Settle"
                  onTap={() =>
                    void open('settle_amount_screen', {
                      kind: 'party',
                      partyId,
                      pendingAmount,
                    })
                  }
                />
              )}
              <SecondaryActionButton
                label="View Payments"
                onTap={() => void open('payment_received_screen', { partyId, pendingAmount })}
              />
            </div>
          </div>
          <p className="medium-12 flex justify-between border-b border-line px-16 py-4 text-grey">
            <span>TRIP DETAILS</span>
            <span>PENDING AMT.</span>
          </p>
        </>
      }
    >
      <KeptLoad holder={trips} onRetry={load}>
        {summary => <Trips summary={summary} partyId={partyId} />}
      </KeptLoad>
    </PageFrame>
  )
}

function Trips({ summary, partyId }: { summary: PartyTripsSummary; partyId: number }) {
  // For party 0 the settled list here only decides whether the button appears and which count it
  // shows; its rows are fetched separately.
  const { unsettledTripList, settledTripList } = summary
  // Starts closed. The settled rows are mounted on opening and dropped on hiding, so the paged
  // list of party 0 begins anew each time.
  const [isShown, setShown] = useState(false)
  const Arrow = isShown ? ChevronUp : ChevronDown
  return (
    <>
      <TripRows trips={unsettledTripList} partyId={partyId} />
      {settledTripList.length > 0 && (
        <button
          type="button"
          aria-expanded={isShown}
          className="medium-14 mx-auto flex min-h-48 items-center gap-6 px-16 text-dim"
          onClick={() => setShown(!isShown)}
        >
          {isShown ? 'Hide' : 'Show'} {formatCount(settledTripList.length, 'settled trip')}
          <Arrow size={18} aria-hidden />
        </button>
      )}
      {isShown &&
        (partyId === 0 ? (
          <SettledOtherTrips />
        ) : (
          <TripRows trips={settledTripList} partyId={partyId} />
        ))}
    </>
  )
}

/**
 * Rows are keyed by trip id, so one list should not hold the same trip twice.
 */
const TripRows = ({ trips, partyId }: { trips: PendingTrip[]; partyId: number }) =>
  trips.map(trip => <TripRow key={trip.tripId} trip={trip} partyId={partyId} />)

function TripRow({ trip, partyId }: { trip: PendingTrip; partyId: number }) {
  // The navigator is taken here because openTripSheet is a plain function called from a tap, where
  // no hook may run.
  const navigator = useNavigator()
  return <TripSummaryRow trip={trip} onTap={() => openTripSheet(navigator, trip, partyId)} />
}

/** There may be many; they come ten at a time. */
function SettledOtherTrips() {
  // Each page keeps just the settled trips of the answer, and the trip id tells the items apart.
  const trips = usePagingController(
    async (page, closed) => pageOf((await fetchOtherTripsPage(page, closed)).settledTripList),
    ({ tripId }) => tripId,
  )
  // The screen's own reload renews the summary but not these pages, so this list follows the book
  // changes itself.
  useBookChanges(() => void trips.refreshAll())
  return <ApiPagedList controller={trips} row={trip => <TripRow trip={trip} partyId={0} />} />
}
