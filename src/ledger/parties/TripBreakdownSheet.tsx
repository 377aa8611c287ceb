/*
 * Opens a bottom sheet with the income, advance, payments and pending total of one trip, and leads
 * on to deleting, editing or settling it. The sheet owns two controllers: one loads the breakdown
 * on opening and after book changes, the other loads a deletion preview once Delete is pressed.
 * The preview's state is looked at first, so it can take the place of a breakdown that is already
 * loaded. Editing and settling are offered only while the total is neither missing nor 0.
 */
import { Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import { realText } from '../../core/rest/kinds'
import { type PageOpener, usePage } from '../../toolkit/navigator'
import { loads } from '../../toolkit/requestHolder'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { LoadView } from '../../widgets/LoadView'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { PrimaryActionButton, SecondaryActionButton } from '../actionButtons'
import {
  type PendingTrip,
  type TripBreakdown,
  type TripBreakdownResponse,
  TripSheetApi,
} from '../api/parties'
import { useBookChanges } from '../bookChanges'
import { LedgerDates } from '../calendar/ledgerDates'
import { type EditedEntry, type SettleOutcome, useLedgerRoutes } from '../routes'
import { DeleteTripSheet } from './DeleteTripSheet'
import { formatShortLedgerDate } from './partyDates'

/**
 * The name given here begins the state kinds that the sheet compares, such as TripBreakdownLoaded,
 * so the two must change together.
 */
class TripBreakdownController extends loads('TripBreakdown', TripSheetApi.fetchTripBreakdown) {}
class TripDeletePreviewController extends loads(
  'TripDeletePreview',
  TripSheetApi.fetchTripDeletePreview,
) {}

/** The money of one trip. */
export function openTripSheet(navigator: PageOpener, trip: PendingTrip, partyId: number): void {
  showTransparentBottomSheet(
    navigator,
    <CloseableBottomSheet>
      <TripBreakdownSheet trip={trip} partyId={partyId} />
    </CloseableBottomSheet>,
  )
}

function TripBreakdownSheet({ trip, partyId }: { trip: PendingTrip; partyId: number }) {
  // A trip whose id is null is asked for as 0, in both requests.
  const tripId = trip.tripId ?? 0
  const breakdown = useOwn(() => new TripBreakdownController())
  const deletion = useOwn(() => new TripDeletePreviewController())
  const shown = useHolderState(breakdown)
  const preview = useHolderState(deletion)
  const load = () => breakdown.send(tripId)
  const previewDeletion = () => deletion.send(tripId)
  useOpened(load)
  useBookChanges(load)

  // Must stay ahead of the breakdown's checks: the breakdown is usually still loaded at this point
  // and would otherwise keep the deletion sheet from showing.
  if (preview.kind === 'TripDeletePreviewLoaded')
    return <DeleteTripSheet summary={preview.data} tripId={tripId} />
  // The retry repeats the preview, not the breakdown, so the user stays on the way to deleting.
  if (preview.kind === 'TripDeletePreviewFailed')
    return <LoadView failure={preview.error} onRetry={previewDeletion} />
  if (shown.kind === 'TripBreakdownFailed') return <LoadView failure={shown.error} onRetry={load} />
  // The spinner view also covers a running deletion preview, which takes the Delete button away
  // until the answer is there.
  if (shown.kind !== 'TripBreakdownLoaded' || preview.kind === 'TripDeletePreviewLoading')
    return <LoadView />
  return <Breakdown answer={shown.data} trip={trip} partyId={partyId} onDelete={previewDeletion} />
}

type BreakdownProps = {
  answer: TripBreakdownResponse
  trip: PendingTrip
  partyId: number
  onDelete: () => void
}

function Breakdown({ answer, trip, partyId, onDelete }: BreakdownProps) {
  // The breakdown may be missing. Its amounts then read 0, Delete stays because a missing total is
  // not equal to 0, and the actions at the bottom are left out.
  const { title_text, breakdown } = answer
  return (
    <div className="medium-14 flex flex-col gap-12 p-16">
      <div className="flex items-start justify-between gap-12">
        <h2 className="medium-16 line-clamp-3 min-w-0">{title_text}</h2>
        {breakdown?.totalPending !== 0 && (
          <button
            type="button"
            className="-my-10 flex min-h-44 shrink-0 items-center gap-4 text-danger"
            onClick={onDelete}
          >
            <Trash2 size={16} aria-hidden />
            Delete
          </button>
        )}
      </div>
      <hr className="border-line" />
      <Line label="Trip income">{formatAmountWithCommas(breakdown?.tripIncome ?? 0)}</Line>
      <Line label="Advance" date={breakdown?.advDate}>
        (-) ₹{formatAmountWithCommas(breakdown?.advance ?? 0)}
      </Line>
      <div className="flex max-h-[40dvh] flex-col gap-12 overflow-y-auto empty:hidden">
        {breakdown?.history.map(({ paymentId, remarks, date, amount }, i) => (
          <Line
            key={paymentId ?? `payment ${i}`}
            label={remarks === '' ? 'Payment received' : remarks}
            date={date}
          >
            (-) ₹{formatAmountWithCommas(amount ?? 0)}
          </Line>
        ))}
      </div>
      <hr className="border-line" />
      <b>
        <Line label="Total Pending">₹{formatAmountWithCommas(breakdown?.totalPending ?? 0)}</Line>
      </b>
      {!!breakdown?.totalPending && (
        <TripActions
          breakdown={breakdown}
          totalPending={breakdown.totalPending}
          trip={trip}
          partyId={partyId}
        />
      )}
    </div>
  )
}

type LineProps = { label: string | null; date?: string | null; children: ReactNode }

/**
 * An undefined date draws no second line, as for the trip income. A null date does get the line,
 * filled with what the date formatter returns.
 */
const Line = ({ label, date, children }: LineProps) => (
  <p className="flex items-baseline justify-between gap-12">
    <span className="min-w-0 wrap-anywhere">
      {label}
      {date !== undefined && (
        <span className="regular-12 block text-grey">{formatShortLedgerDate(date)}</span>
      )}
    </span>
    <span className="shrink-0">{children}</span>
  </p>
)

type TripActionsProps = {
  breakdown: TripBreakdown
  /**
   * Passed beside the breakdown because the caller has already ruled out null and 0, which the
   * breakdown's own type does not show.
   */
  totalPending: number
  trip: PendingTrip
  partyId: number
}

function TripActions({ breakdown, totalPending, trip, partyId }: TripActionsProps) {
  const page = usePage()
  const { open } = useLedgerRoutes()
  async function settle() {
    // Waits until the settle screen has closed. Leaving it without an outcome keeps this sheet
    // open; with one, the sheet closes too.
    const outcome = await open<'settle_amount_screen', SettleOutcome>('settle_amount_screen', {
      kind: 'trip',
      tripId: trip.tripId ?? 0,
      pendingAmount: totalPending,
    }).result
    if (outcome) page.close()
  }
  return (
    <div className="flex gap-12">
      <SecondaryActionButton
        label="Edit Trip"
        onTap={() => void open('entry_screen', entryOf(trip, breakdown, partyId))}
      />
      <PrimaryActionButton label="Settle trip" onTap={settle} />
    </div>
  )
}

/** The trip's income, as far as a party's trips tell it. */
function entryOf(trip: PendingTrip, breakdown: TripBreakdown, partyId: number): EditedEntry {
  // Null amounts are kept as null and not turned into text, so an unknown income stays distinct
  // from an income of 0.
  const { tripTransactionId, tripIncome, advance } = breakdown
  // The entry part has the shape of a stored entry, with null for what the trip does not tell, its
  // date and vehicle among them. The day and vehicle number known from the trip go into the shown
  // part; an empty number gives no vehicle.
  return {
    entry: {
      id: tripTransactionId,
      type: 'Income',
      category: 'Income',
      amount: tripIncome === null ? null : realText(tripIncome),
      date: null,
      note: null,
      vehicle_no: null,
      vehicle_id: null,
      user_id: null,
      created_by: null,
      title_text: null,
      trip: {
        source: trip.from,
        destination: trip.to,
        advanceAmount: advance === null ? null : realText(advance),
        partyId: String(partyId),
      },
    },
    shown: {
      date: LedgerDates.parseDate(trip.date),
      vehicle: trip.vehicleNo ? { vehicle_no: trip.vehicleNo, vehicle_id: null } : undefined,
    },
  }
}
