import type { PickAnswer, PickedFile } from '../../../platform/camera'
import type { useNavigator } from '../../../toolkit/navigator'
import { showSettingsPopup } from '../../../widgets/PermissionPopup'
import { ToastService } from '../../../widgets/toastService'

/** What the seller picked; nothing when he changed his mind. Tells him when the phone stands in the way. */
export async function pickMedia(
  navigator: ReturnType<typeof useNavigator>,
  pick: () => Promise<PickAnswer>,
): Promise<PickedFile[]> {
  const answer = await pick()
  if (answer === 'failed') ToastService.show('Your phone could not open it. Please try again.')
  if (answer === 'refused for good')
    showSettingsPopup(navigator, {
      message:
        'To add photos of your truck, allow the camera and photos in the settings of your phone',
    })
  return typeof answer === 'string' ? [] : answer
}
