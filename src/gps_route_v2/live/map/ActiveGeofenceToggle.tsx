import { X } from 'lucide-react'
import { GpsHostBridge } from '../../../core/gpsHostBridge'
import { AppButton } from '../../../widgets/AppButton'
import fencesShown from '../../assets/images/active_distance_icon.svg'
import fencesHidden from '../../assets/images/in_active_distance_icon.svg'

/** Shows or hides the owner's geofences. */
export function ActiveGeofenceToggle({
  visible,
  onToggle,
}: {
  visible: boolean
  onToggle: () => void
}) {
  return (
    <AppButton
      aria-label={visible ? 'Hide geofences' : 'Show geofences'}
      className={`floating size-40 rounded-[20px] ${visible ? 'bg-brand' : ''}`}
      onTap={() => {
        onToggle()
        GpsHostBridge.setHostPreference('flutter_vd_toggle_geofence_state', String(!visible))
      }}
    >
      <img src={visible ? fencesShown : fencesHidden} alt="" className="size-20" />
    </AppButton>
  )
}

/** Tells once, in the place of the switch, how many geofences there are. */
export const ActiveGeofenceCount = ({ count, onClose }: { count: number; onClose: () => void }) => (
  <div className="floating mt-12 ml-auto flex min-h-40 w-fit items-center gap-8 rounded-[20px] bg-brand px-12 text-white">
    <span className="medium-14">{count} Active Geofence</span>
    <AppButton.smallIcon label="Close" className="size-20" onTap={onClose}>
      <X size={18} />
    </AppButton.smallIcon>
  </div>
)
