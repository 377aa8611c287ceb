import { useState } from 'react'
import type { MapHelperIconEnum } from '../../../core/enums'
import { AppButton } from '../../../widgets/AppButton'
import normalMap from '../../assets/images/vehicleDetail/map_type_normal_image.svg'
import satelliteMap from '../../assets/images/vehicleDetail/map_type_satelite_image.svg'
import trafficOn from '../../assets/images/vehicleDetail/traffic_view_active_icon.svg'
import traffic from '../../assets/images/vehicleDetail/traffic_view_icon.svg'
import zoomToRoute from '../../assets/images/vehicleDetail/zoom_type_active_icon.svg'
import zoomToTruck from '../../assets/images/vehicleDetail/zoom_type_icon.svg'
import { TrackingAnalytics } from '../../trackingAnalytics'

export type MapControlKind = MapHelperIconEnum

/** A round button over a map. Each tap exchanges its picture, as long as there is something to switch. */
export function MapControlButton({
  kind,
  onTap,
  switches = true,
  trackAnalytics = false,
}: {
  kind: MapControlKind
  onTap: () => void
  switches?: boolean
  trackAnalytics?: boolean
}) {
  const [switched, setSwitched] = useState(false)
  const { label, pictures, event } = looks[kind]
  return (
    <AppButton.smallIcon
      label={label}
      aria-pressed={switched}
      className="floating size-40 rounded-full"
      onTap={() => {
        onTap()
        const next = switches && !switched
        setSwitched(next)
        if (trackAnalytics)
          TrackingAnalytics.trackClick('map_view', event, {
            pairs: { view_type: next ? 'off' : 'on' },
          })
      }}
    >
      <img
        src={pictures[switched ? 1 : 0]}
        alt=""
        className={kind === 'mapType' ? 'size-36 rounded-full' : 'size-24'}
      />
    </AppButton.smallIcon>
  )
}

/** Pictures at first and after a tap. */
const looks = {
  mapType: {
    label: 'Satellite view',
    pictures: [satelliteMap, normalMap],
    event: 'satellite_click',
  },
  trafficView: { label: 'Traffic view', pictures: [traffic, trafficOn], event: 'traffic_click' },
  zoomType: { label: 'Zoom', pictures: [zoomToTruck, zoomToRoute], event: 'map_readjust' },
}
