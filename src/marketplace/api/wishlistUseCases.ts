import { answerTo } from './answers'
import { BuyerRepository, MarketplaceRepository } from './repositories'

export const WishlistUseCases = {
  /** How many trucks are saved, as a text; empty when the service doesn't tell. */
  async fetchCount(closed?: AbortSignal): Promise<string> {
    const result = await BuyerRepository.fetchWishlistCount(closed)
    return result.kind === 'ApiSuccess' ? result.data.count : ''
  },

  setSaved: (orderId: string, isRemoval: boolean) =>
    answerTo(BuyerRepository.setWishlisted(orderId, isRemoval)),
}

export const SavedTrucksUseCase = {
  fetchPage: (page: number, closed?: AbortSignal) =>
    answerTo(MarketplaceRepository.fetchWishlist(page, closed)),
}
