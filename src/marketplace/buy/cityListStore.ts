import { loads } from '../../toolkit/requestHolder'
import { CityFilterUseCase } from '../api/buyerUseCases'

/** The cities where trucks stand. */
export class CityListStore extends loads('CityList', (_: void, closed: AbortSignal) =>
  CityFilterUseCase.fetchCities(closed),
) {}
