import { useEffect, useEffectEvent } from 'react'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { failureText, LoadView } from '../../widgets/LoadView'
import type { SettleArgs } from '../routes'
import { SettledTripRow } from './partyRows'
import { SettlementPreviewController } from './settleControllers'

const QUIET_MS = 400

/** Follows the amount once typing rests. An answer for an earlier amount is gone by then. */
export function useSettlementPreview(of: SettleArgs, amount: number) {
  const controller = useHolder(SettlementPreviewController)
  const ask = useEffectEvent(() => controller.send({ of, amount: String(amount) }))
  useEffect(() => {
    controller.reset()
    if (amount <= 0) return
    const timer = setTimeout(() => ask(), QUIET_MS)
    return () => clearTimeout(timer)
  }, [amount])
  return useHolderState(controller)
}

type SettledTripsProps = {
  preview: SettlementPreviewController['state']
  /** Not over what is more than the party owes. */
  hasHeading: boolean
}

export function SettledTrips({ preview, hasHeading }: SettledTripsProps) {
  if (preview.kind === 'SettlementPreviewFailed')
    return <p className="regular-14 py-16 text-center text-dim">{failureText(preview.error)}</p>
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
