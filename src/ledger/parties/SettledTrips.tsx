/*
 * Finds out which trips an amount would settle and lists them. The hook clears its controller when
 * the amount changes, waits until it has stood for 400 ms and then sends; the list draws the state
 * that the hook returns. The returned ask sends at once, without the wait, which suits a retry.
 */
import { useEffect, useEffectEvent } from 'react'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { LoadView } from '../../widgets/LoadView'
import type { SettleArgs } from '../routes'
import { SettledTripRow } from './partyRows'
import { SettlementPreviewController } from './settleControllers'

const QUIET_MS = 400

/** Follows the amount once typing rests. An answer for an earlier amount is gone by then. */
export function useSettlementPreview(of: SettleArgs, amount: number) {
  const controller = useOwn(() => new SettlementPreviewController())
  const ask = () => controller.send({ of, amount: String(amount) })
  // Reads the latest arguments when the timer fires, so a new arguments object alone does not
  // restart the wait.
  const askLatest = useEffectEvent(ask)
  useEffect(() => {
    // Comes before the check of the amount, so that going back to 0 also drops the old preview.
    controller.reset()
    if (amount <= 0) return
    const timer = setTimeout(() => askLatest(), QUIET_MS)
    return () => clearTimeout(timer)
  }, [controller, amount])
  return { preview: useHolderState(controller), ask }
}

type SettledTripsProps = {
  preview: SettlementPreviewController['state']
  /** Not over what is more than the party owes. */
  hasHeading: boolean
  onRetry: () => void
}

export function SettledTrips({ preview, hasHeading, onRetry }: SettledTripsProps) {
  if (preview.kind === 'SettlementPreviewFailed')
    return <LoadView failure={preview.error} onRetry={onRetry} />
  if (preview.kind !== 'SettlementPreviewLoaded') return <LoadView />
  if (preview.data.trips.length === 0) return null
  return (
    <section className="mt-8">
      {hasHeading && <h2 className="medium-14">Below trips will be settled</h2>}
      <ul>
        {preview.data.trips.map((trip, i) => (
          <SettledTripRow key={String(i)} trip={trip} />
        ))}
      </ul>
    </section>
  )
}
