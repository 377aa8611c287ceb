/*
 * Opens a support ticket for the current vehicle from a holder that must be provided above it.
 */
import { useHolder } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { DriverDetailsController } from '../live/card/driverDetailsController'
import { openVehicleTicket } from '../live/menus/vehicleScreenLinks'
import { ownerUnlockEvents } from './unlockEvents'
import { unlockText } from './unlockTexts'

/** Takes the place of one more try, and no tap that was meant for that. */
export function RaiseTicketButton() {
  const details = useHolder(DriverDetailsController)
  const raiseTicket = () => {
    ownerUnlockEvents.raiseTicket()
    // The state is read at the tap, so the ticket is the current one. Without a bottom message or
    // with an empty ticket list, undefined is passed.
    openVehicleTicket(details.state.currentVehicle.bottomMessage?.ticketId[0]?.toString())
  }
  return (
    <AppButton.outlined
      label={unlockText('gps_vd_ubl_op_raise_ticket')}
      className="app-button-command border-alert text-alert"
      onTap={raiseTicket}
    />
  )
}
