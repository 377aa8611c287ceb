import { answerOf, Refusal } from '../../core/rest/apiResult'
import { saves } from '../../core/rest/changes'
import { failureText } from '../../widgets/LoadView'
import { ToastService } from '../../widgets/toastService'
import { BuyerRepository } from '../api/repositories'

/** Asks the marketplace's people to call the owner. He hears of a failure wherever he is by then. */
export class HelpRequestStore extends saves(
  'HelpRequest',
  'HelpRequestTaken',
  requestHelpCall,
  failure => ToastService.show(failureText(failure, NOT_SENT)),
) {}

const NOT_SENT = 'रेक़ुएस्ट नहीं भेजी जा सकी। कृपया फिर से कोशिश करें।'

async function requestHelpCall({ name, phone }: { name: string; phone: string }) {
  const { success } = answerOf(await BuyerRepository.requestHelpCall(name, phone))
  if (success !== 'true') throw new Refusal()
}
