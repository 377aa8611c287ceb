import { loads } from '../../toolkit/requestHolder'
import { SellerListingUseCases, SellerReviewsUseCase } from '../api/sellerUseCases'

/** What earlier sellers say. */
export class SellerReviewsStore extends loads('SellerReviews', (_: void, closed: AbortSignal) =>
  SellerReviewsUseCase.call(closed),
) {}

/** The owner's own trucks whose number holds a text. */
export class OperatorVehicleSearchStore extends loads(
  'OperatorVehicleSearch',
  SellerListingUseCases.searchOperatorVehicles,
) {}
