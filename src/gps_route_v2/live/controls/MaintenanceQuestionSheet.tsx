/*
 * Asks whether the truck is in maintenance and lets the answer decide what comes next. 'No' raises
 * a ticket; 'yes' opens a second sheet that says why there can be no complaint now. The choice is
 * held by the question sheet and has no effect until it is submitted.
 */
import { useState } from 'react'
import { gpsContent } from '../../../core/staticContent'
import { type PageOpener, useNavigator, usePage } from '../../../toolkit/navigator'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { RadioGroup, RadioRow } from '../../../widgets/choiceRows'
import { OverlayToast } from '../../../widgets/OverlayToast'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { useCurrentVehicle } from '../card/driverDetailsController'
import { InfoActionSheet } from '../menus/InfoActionSheet'
import { raiseVehicleTicket } from '../menus/vehicleScreenLinks'

type Choice = 'yes' | 'no'

/** Comes before a complaint of a cut wire: in a workshop that is to be expected. */
export function MaintenanceQuestionSheet() {
  // Hooks can't be called inside `submit`, so the navigator is taken here and used once this sheet
  // is closed.
  const navigator = useNavigator()
  const page = usePage()
  // The ticket is raised for the truck as the vehicle list had it last.
  const vehicle = useCurrentVehicle()
  // Starts undefined, so no answer is preselected and the owner has to pick one.
  const [choice, setChoice] = useState<Choice>()

  const submit = () => {
    // Returns before the sheet closes, so the question stays open for an answer.
    if (!choice) return new OverlayToast().show('Please select option to continue')
    page.close()
    if (choice === 'no') raiseVehicleTicket(vehicle)
    else showMaintenanceInfoSheet(navigator)
  }
  return (
    <CloseableBottomSheet>
      <div className="flex flex-col gap-24 px-16 py-24">
        <h2 className="medium-18">Is your vehicle in maintenance?</h2>
        <YesNoChoice value={choice} onChange={setChoice} />
        <AppButton.filled label="Submit" onTap={submit} />
      </div>
    </CloseableBottomSheet>
  )
}

/**
 * Keeps no state of its own; an undefined `value` equals neither answer and leaves both rows
 * unmarked.
 */
function YesNoChoice({ value, onChange }: { value?: Choice; onChange: (value: Choice) => void }) {
  return (
    <RadioGroup label="Is your vehicle in maintenance?" className="medium-16 divide-y divide-line">
      <RadioRow chosen={value === 'yes'} onChoose={() => onChange('yes')}>
        Yes
      </RadioRow>
      <RadioRow chosen={value === 'no'} onChoose={() => onChange('no')}>
        No, raise ticket
      </RadioRow>
    </RadioGroup>
  )
}

/**
 * Passes no `onButton`, unlike the sheet for a low network, so this path hands over no way to
 * raise a ticket.
 */
function showMaintenanceInfoSheet(navigator: PageOpener) {
  showTransparentBottomSheet(
    navigator,
    <InfoActionSheet
      picture={
        <RemoteImage address={gpsContent('img/gps_service.png')} alt="" width={50} height={50} />
      }
      title="Vehicle in maintenance"
      message="Since your vehicle is at maintenance, you can’t raise complaint at the moment"
      button="Okay"
    />,
  )
}
