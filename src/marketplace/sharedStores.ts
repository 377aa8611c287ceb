import { loads } from '../toolkit/requestHolder'
import { ListingDocumentUseCase, VehicleCatalogUseCases } from './api/sellerUseCases'

/** All lengths, bodies, fuels and brands that a truck can have. Whoever needs them first has them loaded for all. */
export class VehicleSpecStore extends loads('VehicleSpec', (_: void, closed: AbortSignal) =>
  VehicleCatalogUseCases.fetchVehicleSpecification(closed),
) {
  constructor() {
    super()
    this.send()
  }
}

/** The papers of one truck, by its number. */
export class ListingDocumentsStore extends loads('ListingDocuments', ListingDocumentUseCase.call) {}
