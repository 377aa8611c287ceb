import { dial } from '../platform/links'
import { failureWords } from './failureWords'
import { ToastService } from './toastService'

/** Opens the phone's dialler, or says why not. */
export async function callNumber(phone: string): Promise<void> {
  if ((await dial(phone)) === 'opened') return
  ToastService.show(phone ? `${failureWords.noDialler} ${phone}` : failureWords.noNumber)
}
