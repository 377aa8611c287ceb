/*
 * Stacks a picture over some content to show how the unlocking goes. The two functions on the
 * component fill that frame for a running unlock and for a failed one, and are called directly to
 * get the element.
 */
import type { ReactNode } from 'react'
import { gpsContent } from '../../core/staticContent'
import { LottieAnimation } from '../../widgets/LottieAnimation'
import connectionFailed from '../assets/images/vehicleDetail/ble_connection_failed.svg'
import { StationarySpeedBadge } from '../live/map/SpeedRow'
import { unlockText } from './unlockTexts'

/** How the unlocking goes: a picture over what there is to say. */
export function UnlockStatusPanel({ image, content }: { image: ReactNode; content: ReactNode }) {
  return (
    <div className="flex flex-col items-center gap-12">
      {image}
      {content}
    </div>
  )
}

// The status role lets a screen reader announce the text without interrupting. The picture area is
// 118 high like the failure image, so the content below keeps its place.
UnlockStatusPanel.progress = () => (
  <UnlockStatusPanel
    image={
      <div className="flex h-118 w-full justify-center overflow-hidden bg-page">
        <LottieAnimation address={gpsContent('doc/gps_truck_running_mobile.json')} height={118} />
      </div>
    }
    content={
      <div role="status" className="flex flex-col items-center gap-12 px-16 text-center">
        <StationarySpeedBadge />
        <p className="semiBold-18">{unlockText('gps_vd_ubl_op_unlock_via_ble')}</p>
      </div>
    }
  />
)

// The alert role is announced at once. Without a subtitle the paragraph is still rendered, empty,
// and keeps its top margin.
UnlockStatusPanel.failure = ({ title, subtitle = '' }: { title: string; subtitle?: string }) => (
  <UnlockStatusPanel
    image={<img src={connectionFailed} alt="" className="size-118" />}
    content={
      <div role="alert" className="px-16 py-12 text-center">
        <h1 className="semiBold-18">{title}</h1>
        <p className="regular-16 mt-8">{subtitle}</p>
      </div>
    }
  />
)
