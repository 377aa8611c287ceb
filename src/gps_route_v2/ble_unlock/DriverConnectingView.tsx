import truck from '../assets/images/ic_white_truck.svg'
import { RippleBox } from './RippleBox'
import { unlockText } from './unlockTexts'

/** The phone looks for the truck's tracker. */
export function DriverConnectingView({ vehicleNumber }: { vehicleNumber: string }) {
  return (
    <div role="status" className="relative flex h-full min-h-400 overflow-hidden">
      <div className="absolute inset-x-16 top-111 z-1 text-center">
        <h1 className="semiBold-20">{vehicleNumber}</h1>
        <p className="regular-16 mt-4">{unlockText('gps_vd_ubl_dr_go_closer_truck')}</p>
      </div>
      <div className="m-auto">
        <RippleBox>
          <img src={truck} alt="" />
        </RippleBox>
      </div>
    </div>
  )
}
