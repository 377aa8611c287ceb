/*
 * Sends one settlement, for a whole party, for one trip or as a change to an earlier payment, and
 * shows how the sending stands. The kind of the arguments picks the controller and the shape of
 * the order; one shared bar then draws a button, a spinner or a failure from that controller's
 * state. A press keeps the settlement, reports that sending is under way and sends. Data in the
 * answer closes the page with the kept settlement, while an error that allows another try reports
 * that sending is over.
 */
import { useState } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import { mayHaveArrived } from '../../core/rest/apiResult'
import { realText } from '../../core/rest/kinds'
import { usePage } from '../../toolkit/navigator'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import type { StateHolder } from '../../toolkit/stateHolder'
import { failureText } from '../../widgets/LoadView'
import { Spinner } from '../../widgets/Spinner'
import { showSnackBar } from '../../widgets/snackBar'
import { PrimaryActionButton } from '../actionButtons'
import type { Settlement } from '../api/payments'
import { canSendAgain } from '../bookChanges'
import { ChangeFailure } from '../ChangeFailure'
import type { SettleArgs, SettleOutcome } from '../routes'
import { SavingGuard } from '../SavingGuard'
import {
  EditPaymentController,
  PartySettleController,
  TripSettleController,
} from './settleControllers'

type SettleBarProps = {
  args: SettleArgs
  settlement: Settlement
  /** The amount as its field shows it. */
  shown: string
  isForbidden: boolean
  /** Until it turns out that he can try again. */
  onSettling: (isUnderWay: boolean) => void
}

export function SettleBar({ args, settlement, shown, isForbidden, onSettling }: SettleBarProps) {
  // All three controllers are made whatever the kind, because hooks must run in the same order on
  // every render; just one of them is given to the bar.
  const party = useOwn(() => new PartySettleController())
  const trip = useOwn(() => new TripSettleController())
  const payment = useOwn(() => new EditPaymentController())
  const button = { label: `Settle ₹${shown}`, isForbidden, settlement, onSettling }
  if (args.kind === 'party')
    return <Bar holder={party} order={{ partyId: args.partyId, ...settlement }} {...button} />
  if (args.kind === 'trip')
    return <Bar holder={trip} order={{ tripId: args.tripId, ...settlement }} {...button} />
  const { partyId, paymentId } = args
  // The ids and the amount come after the spread so that they win over fields of the same name.
  // The change takes its amount as text, unlike the other two orders.
  const change = { ...settlement, partyId, paymentId, amount: realText(settlement.amount) }
  return <Bar holder={payment} order={change} {...button} label="Save changes" />
}

/**
 * The controllers name their states differently, so the bar relies on the ending "Loading" and on
 * the presence of a data or error key.
 */
type SaveState = { kind: string; data?: unknown; error?: unknown }
type BarProps<Order, State> = {
  holder: StateHolder<any, State> & { send: (order: Order) => void }
  order: Order
  settlement: Settlement
  label: string
  isForbidden: boolean
  onSettling: (isUnderWay: boolean) => void
}

/** What the service may have or refuses is not sent again: the owner goes on from the payments. */
function Bar<Order, State extends SaveState>(bar: BarProps<Order, State>) {
  const { holder, order, settlement, label, isForbidden, onSettling } = bar
  const page = usePage<SettleOutcome>()
  const state = useHolderState(holder)
  // If 500 was sent and the field now says 700, the message and the page's outcome still carry
  // 500.
  const [sent, setSent] = useState(settlement) // while that is in doubt, the form can be changed
  useHolderListener(holder, next => {
    if ('data' in next) {
      showSnackBar(`The payment of ₹${formatAmountWithCommas(sent.amount)} is saved`)
      page.close({ saved: sent })
    }
    // For other errors onSettling stays at true, and the failure text below replaces the button.
    if ('error' in next && canSendAgain(next.error)) {
      showSnackBar(failureText(next.error))
      onSettling(false)
    }
  })
  return (
    <div className="p-16 shadow-bar">
      {state.kind.endsWith('Loading') ? (
        <>
          <Spinner className="mx-auto size-48 text-brand" />
          <SavingGuard />
        </>
      ) : 'error' in state && !canSendAgain(state.error) ? (
        <ChangeFailure>
          {mayHaveArrived(state.error)
            ? 'The amount may have been saved. Please look at the payments before you enter it again.'
            : failureText(state.error, 'The service has refused this amount.')}
        </ChangeFailure>
      ) : (
        <PrimaryActionButton
          label={label}
          disabled={isForbidden}
          onTap={() => {
            setSent(settlement)
            onSettling(true)
            holder.send(order)
          }}
        />
      )}
    </div>
  )
}
