/*
 * Handles contact with the truck's driver: a call, a hint when there is no number, and a dialog
 * with the driver's details. The guard takes the wanted action as a callback and runs it once the
 * truck has an id. Before a call the number text is checked for a usable number, and without one a
 * dialog opens in place of the phone. The driver dialog gets no data from its opener; it reads the
 * truck from the shared vehicle holder.
 */
import { Pencil, Phone } from 'lucide-react'
import { firstPhoneNumber } from '../../../platform/links'
import type { PageOpener } from '../../../toolkit/navigator'
import { AppButton } from '../../../widgets/AppButton'
import { CenteredDialog, DialogButton } from '../../../widgets/CenteredDialog'
import { callNumber } from '../../../widgets/callNumber'
import { ToastService } from '../../../widgets/toastService'
import type { VehicleSummary } from '../../api/vehicleSummary'
import { launchContext } from '../../launchContext'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { VehicleScreenLinks } from '../menus/vehicleScreenLinks'
import { useCurrentVehicle } from './driverDetailsController'

export const DriverContact = {
  /** Until the truck was found, nobody knows its driver, and the host would add one to no truck. */
  whenKnown({ vId }: VehicleSummary, act: () => void): void {
    // Only null counts as not found; an id of 0 would still run `act`.
    if (vId === null) ToastService.show('Driver details are not available yet')
    else act()
  },

  /** Calls the driver, or says how a number is added. */
  callOrExplain(navigator: PageOpener, number: string): void {
    if (firstPhoneNumber(number)) return void callNumber(number)
    navigator.push({ sheet: true, view: <NoDriverNumberDialog /> })
    // Reported on this path alone, since a usable number has returned above.
    TrackingAnalytics.trackView('add_driver_pop_up', 'error_message', {
      entity: 'error_msg_id:gps_driver_not_added',
    })
  },

  showDriverDialog(navigator: PageOpener): void {
    navigator.push({ sheet: true, view: <DriverDialog /> })
  },
}

function NoDriverNumberDialog() {
  return (
    <CenteredDialog title="Driver number not added" actions={<DialogButton label="OK" />}>
      <p className="regular-16">Add driver contact on dashboard</p>
    </CenteredDialog>
  )
}

function DriverDialog() {
  const vehicle = useCurrentVehicle() // the owner may come back with another driver
  const { drvName, drvNo } = vehicle
  // The truck's number comes from the launch context, the driver's name and number from the
  // vehicle list, so the title doesn't wait for the list.
  return (
    <CenteredDialog title={`Driver on ${launchContext().vNo}`}>
      <div className="flex items-center">
        <div className="min-w-0 grow">
          <p className="medium-16 wrap-anywhere">{drvName}</p>
          <p className="regular-14 text-muted select-text">{drvNo}</p>
        </div>
        <AppButton.icon label="Edit driver" onTap={() => VehicleScreenLinks.openAddDriver(vehicle)}>
          <Pencil size={20} className="text-ink" />
        </AppButton.icon>
        <AppButton.icon label="Call driver" onTap={() => void callNumber(drvNo ?? '')}>
          <Phone size={20} className="text-brand" />
        </AppButton.icon>
      </div>
    </CenteredDialog>
  )
}
