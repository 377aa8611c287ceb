import { dial } from '../platform/links'
import { ToastService } from './toastService'

/** Opens the phone's dialler, or says why not. */
export async function callNumber(phone: string): Promise<void> {
  if ((await dial(phone)) === 'opened') return
  ToastService.show(
    phone ? `The phone can't call this number: ${phone}` : 'There is no number to call',
  )
}
