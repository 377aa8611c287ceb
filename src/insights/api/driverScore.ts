/*
 * Fetches driver scores for a period, either for the fleet in pieces of ten or for one vehicle.
 * The schemas describe the answers, the client definition builds the requests, and the repository
 * ties both to one RestClient. That client is created unconnected when the module loads, so
 * `registerSafetyScoreServices` has to run before the use cases are called.
 */
import * as z from 'zod/mini'
import { bare, get, path } from '../../core/rest/endpoints'
import { flag, list, real, text, whole } from '../../core/rest/kinds'
import { RestClient, type RestConnection, repositoryOf } from '../../core/rest/restClient'

export const FleetDriverScore = z.object({
  zone: text,
  from_time: text,
  to_time: text,
  vehicle_number: text,
  total_distance: real,
  driver_score: real,
})
export type FleetDriverScore = z.infer<typeof FleetDriverScore>

export const FleetDriverScoreResponse = z.object({
  data: list(FleetDriverScore),
  success: flag,
  code: whole,
  message: text,
})
export type FleetDriverScoreResponse = z.infer<typeof FleetDriverScoreResponse>

/**
 * The counts, idle and running times and top speed stay texts, so `max_speed` "80" is not a
 * number, while the distance and the score are. Convert the texts before calculating with them.
 */
export const VehicleDriverScore = z.object({
  zone: text,
  from_time: text,
  to_time: text,
  total_distance: real,
  total_idle_time: text,
  total_running_time: text,
  harsh_acceleration_instances: text,
  harsh_breaking_instances: text,
  overspeed_instances: text,
  cornering_instances: text,
  max_speed: text,
  driver_score: real,
  vehicle_number: text,
  success: flag,
  code: whole,
  message: text,
})
export type VehicleDriverScore = z.infer<typeof VehicleDriverScore>

/** Days written dd-MM-yyyy. */
type Period = { fromTime: string; toTime: string }
export type FleetScoreQuery = Period & { offset: number }
export type VehicleScoreQuery = Period & { vehicleNumber: string }

/** These answers come without the common frame. */
export const DriverScoreApiClient = {
  // The size is fixed at 10, so a caller reaches further vehicles through `offset` alone.
  fetchFleetScores: ({ fromTime, toTime, offset }: FleetScoreQuery) =>
    get('/rest/haulvek/driver-score/all-vehicle', bare(FleetDriverScoreResponse), {
      query: { 'from-time': fromTime, 'to-time': toTime, size: 10, offset },
    }),
  // The `path` tag encodes the number for use in an address: "MH 12" becomes MH%2012.
  fetchVehicleScore: ({ fromTime, toTime, vehicleNumber }: VehicleScoreQuery) =>
    get(path`/rest/haulvek/driver-score/${vehicleNumber}`, bare(VehicleDriverScore), {
      query: { 'from-time': fromTime, 'to-time': toTime },
    }),
}

/**
 * Both calls share this client, so connecting it once serves the fleet and the vehicle scores.
 */
const client = new RestClient()
export const registerSafetyScoreServices = (connection: RestConnection) =>
  client.connect(connection)
export const DriverScoreRepository = repositoryOf(client, DriverScoreApiClient)

export const FetchFleetDriverScoresUseCase = { call: DriverScoreRepository.fetchFleetScores }
export const FetchVehicleDriverScoreUseCase = { call: DriverScoreRepository.fetchVehicleScore }
