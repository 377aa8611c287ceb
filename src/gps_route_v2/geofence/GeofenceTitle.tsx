/*
 * Holds the two-line title and the help link for the app bars of the geofence screens; what the
 * link does is left to the caller.
 */
import { AppButton } from '../../widgets/AppButton'

export function GeofenceTitle() {
  return (
    <>
      <span className="medium-16 block leading-tight">Entry/exit Alerts</span>
      <span className="regular-12 block text-dim">(Geofence)</span>
    </>
  )
}

export function KnowGeofenceLink({ onTap }: { onTap: () => void }) {
  return (
    <AppButton
      label="What is Geo-fence?"
      className="medium-12 min-h-48 shrink-0 px-12 text-brand"
      onTap={onTap}
    />
  )
}
