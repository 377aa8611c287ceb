/*
 * Binds a checkbox to the share choices held by ShareLiveLocationController. A change goes out as
 * an event, and the tick is read back from the holder.
 */
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { ShareLiveLocationController } from './shareLiveLocationController'

/** Whether the shared link also shows the truck's route. */
export function ShareRouteOption() {
  const choices = useHolder(ShareLiveLocationController)
  // The checkbox is controlled, so it needs a new render after the choice changes to show the new
  // tick.
  useHolderState(choices)
  return (
    <label className="regular-12 flex min-h-40 items-center gap-8 text-muted">
      <input
        type="checkbox"
        className="size-13 shrink-0 accent-brand"
        checked={choices.shareItinerary}
        onChange={event => choices.add({ kind: 'SetShareItinerary', share: event.target.checked })}
      />
      Share route details along with live location
    </label>
  )
}
