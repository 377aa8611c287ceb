import type { OBDResponseStatus } from '../../core/enums'
import { dataOf } from '../../core/rest/apiResult'
import type { ObdChangeRequest } from './deviceCommands'
import type { GeofenceLocationTypes } from './geofences'
import type { NearbyPlacesQuery } from './nearbyPlaces'
import { TrackingRepository } from './trackingRepository'

export const FetchCurrentLocationUseCase = { call: TrackingRepository.fetchCurrentLocation }
export const FetchItineraryUseCase = { call: TrackingRepository.fetchItinerary }
export const FetchPathDetailUseCase = { call: TrackingRepository.fetchPathDetail }
export const FetchVehicleListUseCase = { call: TrackingRepository.fetchVehicleList }
export const FetchVehicleMenusUseCase = { call: TrackingRepository.fetchVehicleMenus }
export const FetchShareLinkUseCase = { call: TrackingRepository.fetchShareLink }
export const SetEngineRelayUseCase = { call: TrackingRepository.setEngineRelay }

export const FetchGeofencePageUseCase = { call: TrackingRepository.fetchGeofencePage }
export const FetchAllGeofencesUseCase = { call: TrackingRepository.fetchAllGeofences }
export const CreateGeofenceUseCase = { call: TrackingRepository.createGeofence }
export const UpdateGeofenceUseCase = { call: TrackingRepository.updateGeofence }
export const DeleteGeofenceUseCase = { call: TrackingRepository.deleteGeofence }
export const FetchGeofenceRecommendationsUseCase = {
  call: TrackingRepository.fetchGeofenceRecommendations,
}
export const FetchAlertSettingsUseCase = { call: TrackingRepository.fetchAlertSettings }
export const SaveAlertSettingsUseCase = { call: TrackingRepository.saveAlertSettings }
export const SearchPlacesUseCase = { call: TrackingRepository.searchPlaces }
export const FetchPlaceDetailUseCase = { call: TrackingRepository.fetchPlaceDetail }
export const ReverseGeocodeUseCase = { call: TrackingRepository.reverseGeocode }

export const FetchDeviceCommandUseCase = { call: TrackingRepository.fetchDeviceCommand }
export const ReportDeviceResponseUseCase = { call: TrackingRepository.reportDeviceResponse }
/** For a driver who unlocks through a link. */
export const ReportDriverDeviceResponseUseCase = {
  call: TrackingRepository.reportDriverCommandStatus,
}
export const GenerateDriverLinkUseCase = { call: TrackingRepository.generateDriverLink }
export const ShareDriverLinkUseCase = { call: TrackingRepository.shareDriverLink }
export const FetchLinkShareScreenUseCase = { call: TrackingRepository.fetchLinkShareScreen }
export const VerifyDriverTokenUseCase = { call: TrackingRepository.verifyDriverToken }

/** Fails where the truck may have got the command all the same. */
export const ChangeObdFeatureUseCase = {
  async call(request: ObdChangeRequest): Promise<OBDResponseStatus> {
    const result = await TrackingRepository.changeObdFeature(request)
    if (result.kind === 'ApiSuccess') return result.data.data?.status ?? 'obdNoInfo'
    if (result.error.kind === 'unanswered') throw result.error
    return 'error'
  },
}

/** What there is to choose from without the service's list. */
export const onlyOther: GeofenceLocationTypes[] = [{ OTHER: 'Other' }]

/** Never fails: then it answers `onlyOther`. */
export const FetchGeofenceLocationTypesUseCase = {
  async call(signal?: AbortSignal): Promise<GeofenceLocationTypes[]> {
    const types = TrackingRepository.fetchGeofenceLocationTypes({ signal }).then(dataOf)
    return (await types.catch(() => null)) ?? onlyOther
  },
}

/** What is near a truck. A call that fails throws its error. */
export const NearbyPlacesUseCase = {
  fetchPetrolPumps: async ({ position, vehicleId }: NearbyPlacesQuery, signal?: AbortSignal) =>
    dataOf(await TrackingRepository.fetchNearbyPetrolPumps(position, vehicleId, { signal })) ?? [],

  fetchPoliceStations: async ({ position }: NearbyPlacesQuery, signal?: AbortSignal) =>
    dataOf(await TrackingRepository.fetchNearbyPoliceStations(position, { signal })) ?? [],

  /** Other trucks than the one to look around. */
  async fetchSuggestedVehicles(
    { position, vehicleNumber }: NearbyPlacesQuery,
    signal?: AbortSignal,
  ) {
    const page = dataOf(await TrackingRepository.fetchSuggestedVehicles(position, { signal }))
    return page?.list.filter(({ vNum }) => vNum !== vehicleNumber) ?? []
  },
}
