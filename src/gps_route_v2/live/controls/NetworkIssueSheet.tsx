import { gpsContent } from '../../../core/staticContent'
import type { OpenPage, PageOpener } from '../../../toolkit/navigator'
import { PictureSheet } from '../../../widgets/PictureSheet'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'

/** Tells that a command could not reach the truck. */
export function showNetworkIssueSheet(
  navigator: PageOpener,
  title: string,
  message: string,
): OpenPage {
  return showTransparentBottomSheet(
    navigator,
    <NetworkIssueSheet title={title} message={message} />,
  )
}

function NetworkIssueSheet({ title, message }: { title: string; message: string }) {
  const picture = (
    <div className="size-118 overflow-hidden rounded-12 bg-page">
      <RemoteImage address={gpsContent('img/gps_network.png')} alt="" width={118} height={118} />
    </div>
  )
  return <PictureSheet picture={picture} title={title} text={message} />
}
