import { CircleCheck, MapPin, Navigation } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { ObdStatusEnum } from '../../core/enums'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { TitleCaseText } from '../titleCase'
import { TrackingAnalytics } from '../trackingAnalytics'
import { AnimationBand } from './AnimationBand'
import { LiveVehicleMapController } from './liveVehicleMapController'
import { SpeedRow } from './SpeedRow'
import { openShareLiveLocationSheet } from './ShareLiveLocationSheet'
import { speedOf } from './speed'
import { VehicleControlsController } from './vehicleControlsController'
import { directionsToTruck } from './vehicleScreenLinks'

const CATEGORY = 'bottom_sheet'

/** Locks or unlocks the engine, and follows a lock until the truck confirms it. */
export function EngineLockSheet() {
  const page = usePage()
  const navigator = useNavigator()
  const controls = useHolder(VehicleControlsController)
  const live = useHolder(LiveVehicleMapController)
  useHolderState(controls)
  useHolderState(live)
  const { lockState, speedLimit } = controls
  const [wasLocked] = useState(lockState === 'unlock')
  const state = lockState === 'unlock' && !wasLocked ? 'locked' : lockState

  const { speed, latLngDTO } = live.currentLocation
  const address = TitleCaseText.toTitleCase(latLngDTO?.addr ?? '')
  const toggle = () => controls.add({ kind: 'ToggleEngineLock', speed: speedOf(speed) })
  ...
}
