import { X } from 'lucide-react'
import { useState } from 'react'
import { GpsHostBridge } from '../../../core/gpsHostBridge'
import { AppButton } from '../../../widgets/AppButton'
import fencesShown from '../../assets/images/active_distance_icon.svg'
import fencesHidden from '../../assets/images/in_active_distance_icon.svg'

/** Shows or hides the owner's geofences. At first it tells how many there are. */
export function ActiveGeofenceToggle({
  showLabel,
  count,
  visible,
  onToggle,
}: {
  showLabel: boolean
  count: number
  visible: boolean
  onToggle: () => void
}) {
  const [expanded, setExpanded] = useState(showLabel)
  if (expanded) {
    return (
      // For the map it is as wide as the other buttons, which it soon will be.
      <div className="relative size-40">
        <div className="floating absolute top-0 right-0 flex min-h-40 w-max items-center gap-8 rounded-[20px] bg-brand px-12 text-white">
          <span className="medium-14">{count} Active Geofence</span>
          <AppButton.smallIcon label="Close" className="size-20" onTap={() => setExpanded(false)}>
            <X size={18} />
          </AppButton.smallIcon>
        </div>
      </div>
    )
  }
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
