/*
 * Tells the owner that a truck which is away takes no complaint, and ends the module once he
 * accepts that. Being shown and being read are reported as two events.
 */
import { useNavigator } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import warning from '../assets/images/vehicleDetail/warning.svg'
import { bookingEvents } from './bookingEvents'

/** No installer can visit a truck that is away. */
export function VehicleUnavailablePopup() {
  const navigator = useNavigator()
  useOpened(bookingEvents.unavailableShown)
  // The sheet itself is handed no callback, so only the "Okay" button reports the reading and
  // leaves the module.
  const leave = () => {
    bookingEvents.unavailableRead()
    navigator.leaveModule()
  }
  return (
    <CloseableBottomSheet header={<img src={warning} alt="" className="size-50 -translate-y-25" />}>
      <div className="flex flex-col items-center p-16 pt-45 text-center">
        <h2 className="semiBold-18">Can’t raise a complaint currently</h2>
        <p className="regular-14 mt-8 mb-40 px-6">
          You can raise a complaint whenever your vehicle is available
        </p>
        <AppButton.filled label="Okay" onTap={leave} />
      </div>
    </CloseableBottomSheet>
  )
}
