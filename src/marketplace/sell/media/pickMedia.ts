import type { PickAnswer, PickedFile } from '../../../platform/camera'
import type { PageOpener } from '../../../toolkit/navigator'
import { showSettingsPopup } from '../../../widgets/PermissionPopup'
import { ToastService } from '../../../widgets/toastService'

/** What the seller picked; nothing when he changed his mind. Tells him when the phone stands in the way. */
export async function pickMedia(
  navigator: PageOpener,
  pick: () => Promise<PickAnswer>,
): Promise<PickedFile[]> {
  const answer = await pick()
  if (answer === 'failed') ToastService.show('आपका फ़ोन इसे नहीं खोल सका। कृपया फिर से कोशिश करें।')
  if (answer === 'refused for good')
    await showSettingsPopup(navigator, {
      primaryLabel: 'सेटिंग खोलें',
      message: 'ट्रक की फोटो जोड़ने के लिए फ़ोन की सेटिंग में कैमरा और फोटो की अनुमति दें',
    }).result
  return typeof answer === 'string' ? [] : answer
}
