import type { ReactNode } from 'react'
import { gpsContent } from '../../../core/staticContent'
import { LottieAnimation } from '../../../widgets/LottieAnimation'
import protectedBadge from '../../assets/images/vehicleDetail/relay_obd_protected_icon.svg'

type AnimationBandProps = {
  /** The truck can't be driven away. */
  isProtected?: boolean
  /** Lies over the animation. */
  children?: ReactNode
}

/** A truck drives along the top of a sheet. */
export function AnimationBand({ isProtected, children }: AnimationBandProps) {
  return (
    <div className="relative flex h-118 w-full justify-center overflow-hidden rounded-t-12 bg-page">
      <LottieAnimation address={gpsContent('doc/gps_running_truck.json')} height={118} />
      {isProtected && <img src={protectedBadge} alt="" className="absolute top-16 left-24" />}
      {children}
    </div>
  )
}
