/*
 * Fetches the description of a report page, then the data that each of its sections names. The
 * server chooses path and parameters, but the host comes from the connected client and the vehicle
 * from the shared config.
 */
import { envelope, get, path } from '../../../core/rest/endpoints'
import { RestClient, type RestConnection, repositoryOf } from '../../../core/rest/restClient'
import { FuelSensorConfig } from '../fuelSensorConfig'
import type { ReportPeriod } from '../reportDates'
import { type SectionApiSpec, SectionData, ServerPage } from './reportPage'

const client = new RestClient()
export const registerFuelSensorServices = (connection: RestConnection) => client.connect(connection)

const SectionPagesApiClient = {
  fetchPage: (name: string) => get(path`rest/palvex/pages/${name}`, envelope(ServerPage)),
  // The base address is read at each call, not when the module loads, because the client is
  // connected later.
  fetchSectionData: (api: SectionApiSpec | null, period?: ReportPeriod) =>
    get(sectionAddress(client.baseUrl, api), envelope(SectionData), {
      query: sectionQuery(api, period),
    }),
}
export const PageRepository = repositoryOf(client, SectionPagesApiClient)

/** A section names a path on the host's own address, never another host. */
export function sectionAddress(hostUrl: string, api: SectionApiSpec | null): string {
  const address = new URL(hostUrl, location.href)
  // Assigning `pathname` swaps the path and leaves the host alone, even for an endpoint that
  // begins with two slashes. A "?" in it is written as %3F, so parameters have to come through
  // `queryParams`.
  if (api?.endpoint) address.pathname = api.endpoint
  address.search = ''
  return address.href
}

/** The chosen period holds over what the server names. */
export function sectionQuery(
  api: SectionApiSpec | null,
  period?: ReportPeriod,
): Record<string, string> {
  const query: Record<string, string> = {}
  for (const { key, value } of api?.queryParams ?? []) {
    if (key === null || value === null) continue
    // A "$" value under another key than `vehicleId` is left out, not sent as it stands.
    if (!value.startsWith('$')) query[key] = value
    else if (key === 'vehicleId') query[key] = FuelSensorConfig.vehicleId
  }
  return api && period
    ? { ...query, fromTime: seconds(period.from), toTime: seconds(period.to) }
    : query
}

const seconds = (moment: Date) => String(Math.floor(moment.getTime() / 1000))
