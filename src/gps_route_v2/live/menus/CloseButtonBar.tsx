import { usePage } from '../../../toolkit/navigator'
import { AppButton } from '../../../widgets/AppButton'
import cross from '../../assets/images/vehicleDetail/cross_grey_circle.svg'

/** The top of a page that is closed, not left: closing the first page returns to the host. */
export function CloseButtonBar() {
  const page = usePage()
  return (
    <div className="flex justify-end">
      <AppButton.icon label="Close" onTap={() => page.close()}>
        <img src={cross} alt="" className="size-24 rounded-12 bg-outline" />
      </AppButton.icon>
    </div>
  )
}
