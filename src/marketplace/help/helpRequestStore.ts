import { RestError } from '../../core/rest/apiResult'
import { saves } from '../../toolkit/requestHolder'
import { answerTo } from '../api/answers'
import { BuyerRepository } from '../api/repositories'

/** Asks the marketplace's people to call the owner. */
export class HelpRequestStore extends saves('HelpRequest', 'HelpRequestTaken', requestHelpCall) {}

async function requestHelpCall({ name, phone }: { name: string; phone: string }) {
  const { success } = await answerTo(BuyerRepository.requestHelpCall(name, phone))
  if (success !== 'true') throw new RestError('status', 'The call was not taken down')
}
