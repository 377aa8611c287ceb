import { Cpu, Phone, UserPlus } from 'lucide-react'
import type { ReactNode } from 'react'
import { firstPhoneNumber } from '../../../platform/links'
import { useNavigator, usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderListener } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { DriverContact } from '../card/driverContact'
import { DriverDetailsController, useCurrentVehicle } from '../card/driverDetailsController'
import { VehicleScreenLinks } from './vehicleScreenLinks'

/** Closes by itself when the owner comes back from a screen of the host that adds a driver. */
export function MoreOptionsPopup() {
  const page = usePage()
  const navigator = useNavigator()
  const vehicle = useCurrentVehicle()
  useHolderListener(useHolder(DriverDetailsController), ({ kind }) => {
    if (kind === 'DriverDetailsLoading') page.close()
  })
  const { vId, drvNo } = vehicle
  const isMissing = vId !== null && drvNo === null

  const openDriver = () => {
    const canCall = firstPhoneNumber(drvNo ?? '') !== undefined
    if (canCall) DriverContact.showDriverDialog(navigator)
    else VehicleScreenLinks.openAddDriver(vehicle)
    track(canCall ? 'call_driver_btn' : 'add_driver_btn')
  }
  return (
    <CloseableBottomSheet onClose={() => track('cross_btn')}>
      <h2 className="medium-18 px-16 pt-24">More options</h2>
      <div className="grid grid-cols-3 px-8 py-24">
        <Option
          label="GPS  details"
          icon={<Cpu size={24} />}
          onTap={() => {
            VehicleScreenLinks.openGpsSubscription()
            track('gps_details_btn')
          }}
        />
        <Option
          label={isMissing ? 'Add driver' : 'Call driver'}
          icon={isMissing ? <UserPlus size={24} /> : <Phone size={24} />}
          onTap={() => DriverContact.whenKnown(vehicle, openDriver)}
        />
      </div>
    </CloseableBottomSheet>
  )
}

const track = (event: string) => TrackingAnalytics.trackClick('options_pop_up', event)

function Option({ label, icon, onTap }: { label: string; icon: ReactNode; onTap: () => void }) {
  return (
    <AppButton className="medium-14 min-h-90 flex-col gap-8 text-ink" onTap={onTap}>
      <span className="flex size-48 items-center justify-center rounded-full bg-page">{icon}</span>
      <span className="whitespace-pre-wrap">{label}</span>
    </AppButton>
  )
}
