import { openOutside } from '../../platform/links'
import { ToastService } from '../../widgets/toastService'
import { currentOwner, trackingAddress } from '../api/trackingRepository'
import { launchContext } from '../launchContext'
import { secondsOf, type TrackWindow } from './trackWindow'

/** Shows the days as a document of the service, outside this app. The address carries the owner's token. */
export async function openItineraryReport(window: TrackWindow): Promise<void> {
  const { vId } = launchContext()
  const { fromTime, toTime } = secondsOf(window)
  const report = trackingAddress('/data/getAllItineraryDataReport')
  const query = new URLSearchParams({
    fromTime: String(fromTime),
    reportFormat: 'pdf',
    toTime: String(toTime),
    token: currentOwner().token ?? '',
    vehicleId: String(vId),
  })
  if ((await openOutside(`${report}?${query}`)) === 'opened') return
  ToastService.show('The report could not be opened')
  reportError(new Error(`Could not launch ${report}`))
}
