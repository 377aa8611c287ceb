import { mayHaveArrived, RestError } from '../../core/rest/apiResult'
import { soon } from '../../core/rest/changes'
import type { Session } from '../../core/rest/restClient'
import { answerTo } from './answers'
import { BuyerRepository, MarketplaceRepository } from './repositories'

export const WishlistUseCases = {
  /** How many trucks are saved, as a text; empty when the service doesn't tell. */
  async fetchCount(closed?: AbortSignal): Promise<string> {
    const result = await BuyerRepository.fetchWishlistCount(closed)
    return result.kind === 'ApiSuccess' ? result.data.count : ''
  },

  /**
   * Whether the service has answered: without that, it may be done all the same. Fails where the service says no,
   * by its status or in words. What can't be read is no refusal.
   */
  async setSaved(orderId: string, isRemoval: boolean, session?: Session): Promise<boolean> {
    try {
      await soon(answerTo(BuyerRepository.setWishlisted(orderId, isRemoval, undefined, session)))
      return true
    } catch (failure) {
      if (!(failure instanceof RestError)) throw failure
      if (failure.kind === 'notJson') return true
      if (failure.response || !mayHaveArrived(failure)) throw failure
      return false
    }
  },
}

export const SavedTrucksUseCase = {
  fetchPage: (page: number, closed?: AbortSignal) =>
    answerTo(MarketplaceRepository.fetchWishlist(page, closed)),
}
