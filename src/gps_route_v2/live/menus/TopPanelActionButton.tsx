import { History, Navigation, Play, Share2 } from 'lucide-react'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import type { TopMenuItem } from '../../api/vehicleMenus'
import { launchContext } from '../../launchContext'
import { useTrackingRoutes } from '../../routes'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { openShareLiveLocationSheet } from '../sharing/ShareLiveLocationSheet'
import { directionsToTruck } from './vehicleScreenLinks'

/** A chip above the panel's edge. */
export function TopPanelActionButton({ item }: { item: TopMenuItem }) {
  const navigator = useNavigator()
  const { open } = useTrackingRoutes()
  const live = useHolder(LiveVehicleMapController)
  if (item.key === 'none') return null
  const { icon, asset } = looks[item.key]

  const act = () => {
    switch (item.key) {
      case 'playRoute':
        return open(launchContext().isPlayRouteNewAbFlow ? 'playroute' : 'gpsroute')
      case 'routeHistory':
        return open('gpsroute')
      case 'share':
        return openShareLiveLocationSheet(navigator)
      case 'navigate':
        return directionsToTruck(live)
    }
  }
  return (
    <AppButton
      label={item.text ?? ''}
      leading={icon}
      className="floating medium-14 min-h-40 shrink-0 rounded-[30px] px-12 py-8 whitespace-nowrap text-ink"
      onTap={() => {
        act()
        TrackingAnalytics.trackClick('map_view', 'map_view_btn', {
          pairs: { btn_name: `assets/images/vehicleDetail/${asset}` },
        })
      }}
    />
  )
}

const looks = {
  playRoute: { icon: <Play size={24} />, asset: 'play_route.png' },
  share: { icon: <Share2 size={24} />, asset: 'whatsapp.png' },
  navigate: { icon: <Navigation size={24} />, asset: 'share.png' },
  routeHistory: { icon: <History size={24} />, asset: 'share.png' },
}
