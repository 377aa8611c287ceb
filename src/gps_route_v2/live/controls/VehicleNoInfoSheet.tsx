import { t } from '../../../core/languages'
import { usePage } from '../../../toolkit/navigator'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import lowNetwork from '../../assets/images/vehicleDetail/low_network.svg'
import { useTrackingRoutes } from '../../routes'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { AnimationBand } from './AnimationBand'

const CATEGORY = 'vehicle_noinfo_bottom_sheet'

/** A locked truck that a phone beside it can unlock: whose phone shall it be? */
export function VehicleNoInfoSheet({ deviceAddress }: { deviceAddress: string }) {
  const page = usePage()
  const { open } = useTrackingRoutes()
  useOpened(() => TrackingAnalytics.trackView(CATEGORY, 'vehicle_noinfo_bottom_sheet'))
  const unlockHere = () => {
    TrackingAnalytics.trackClick(CATEGORY, 'operator_near_cta')
    page.close()
    open('bleFlow', { deviceAddress })
  }
  const askDriver = () => {
    TrackingAnalytics.trackClick(CATEGORY, 'driver_near_cta')
    page.close()
    open('driverLinkGeneration')
  }
  return (
    <CloseableBottomSheet>
      <AnimationBand>
        <span className="medium-12 absolute bottom-8 left-16 flex items-center gap-4 rounded-full bg-[#ffeded] px-8 py-4 text-alert">
          <img src={lowNetwork} alt="" />
          {t('gps_vd_ubl_op_vehicle_low_network', 'Vehicle in Low Network')}
        </span>
      </AnimationBand>
      <div className="flex flex-col gap-16 p-16 pb-24">
        <h2 className="medium-18 py-8 text-center">
          {t('gps_vd_ubl_op_are_you_near', 'Are you near the vehicle?')}
        </h2>
        <AppButton.outlined
          label={t('gps_vd_ubl_op_yes_near_vehicle', "Yes, I'm near the vehicle")}
          onTap={unlockHere}
        />
        <AppButton.outlined
          label={t('gps_vd_ubl_op_no_driver_near', 'No, driver is near vehicle')}
          onTap={askDriver}
        />
      </div>
    </CloseableBottomSheet>
  )
}
