import { ArrowLeft, Ellipsis, Phone, X } from 'lucide-react'
import { Refusal, RestError } from '../../../core/rest/apiResult'
import { useNavigator } from '../../../toolkit/navigator'
import {
  useHolder,
  useHolderListener,
  useHolderState,
  useWatchedHolder,
} from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import battery from '../../assets/images/vehicleDetail/battery_icon.svg'
import signal from '../../assets/images/vehicleDetail/signal_icon.svg'
import { launchContext } from '../../launchContext'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { MoreOptionsPopup } from '../menus/MoreOptionsPopup'
import { DriverContact } from './driverContact'
import { DriverDetailsController, useCurrentVehicle } from './driverDetailsController'
import { GaugeIcon } from './GaugeIcon'
import { KmTodayRow } from './KmTodayRow'
import { type TicketBanner, TicketBannerBuilder, trackBannerView } from './ticketBanner'

/** The truck's condition at a glance, above the map's buttons. */
export function VehicleHeaderCard() {
  const navigator = useNavigator()
  const details = useHolder(DriverDetailsController)
  const { currentVehicle } = useHolderState(details)
  const { drvNo, bottomMessage } = currentVehicle
  useHolderListener(details, ({ kind, currentVehicle }) => {
    if (kind === 'DriverDetailsLoaded') trackBannerView(currentVehicle.bottomMessage)
  })
  const banner = TicketBannerBuilder.build(bottomMessage)

  return (
    <div className="floating flex flex-col gap-12 p-12">
      <div className="flex items-center gap-12">
        <AppButton.smallIcon
          label="Back"
          className="size-24"
          onTap={() => {
            TrackingAnalytics.trackBackClick('vehicle_details_live')
            navigator.leaveModule()
          }}
        >
          <ArrowLeft size={24} className="text-ink" />
        </AppButton.smallIcon>
        <VehicleTitle />
        <AppButton.smallIcon
          label="Call driver"
          className={actionButton}
          onTap={() => {
            DriverContact.whenKnown(currentVehicle, () =>
              DriverContact.callOrExplain(navigator, drvNo ?? ''),
            )
            TrackingAnalytics.trackClick('top_nav', 'call_driver_btn')
          }}
        >
          <Phone size={18} />
        </AppButton.smallIcon>
        <AppButton.smallIcon
          label="More options"
          className={actionButton}
          onTap={() => {
            showTransparentBottomSheet(navigator, <MoreOptionsPopup />)
            TrackingAnalytics.trackClick('top_nav', 'options_button')
          }}
        >
          <Ellipsis size={20} />
        </AppButton.smallIcon>
      </div>
      {banner ? <Banner {...banner} /> : <KmTodayRow />}
    </div>
  )
}

/** Its number, how well its device is, and when that last reported. */
function VehicleTitle() {
  const live = useWatchedHolder(LiveVehicleMapController)
  const { vNo, locDTO } = useCurrentVehicle()
  const { volt, gsm, latLngDTO } = locDTO ?? {}
  const isKnown = vNo !== null
  return (
    <div className="min-w-0 grow">
      <div className="flex flex-wrap items-center gap-x-8">
        <h1 className="medium-16 wrap-anywhere select-text">{launchContext().vNo}</h1>
        {isKnown && live.currentLocation.mode !== 'NO_INFO' && (
          <span className="flex gap-8">
            <GaugeIcon picture={battery} label="Battery" percent={percentOf(volt)} vertical />
            <GaugeIcon picture={signal} label="Signal" percent={percentOf(gsm)} />
          </span>
        )}
      </div>
      <p className="regular-12 text-grey">{latLngDTO?.displayTime}</p>
      {live.isIncomplete && (
        <p role="status" className="regular-12 text-alert">
          {troubleOf(live)} Trying again…
        </p>
      )}
    </div>
  )
}

function troubleOf({ failure }: LiveVehicleMapController): string {
  if (failure instanceof Refusal && failure.words) return failure.words
  const wasOffline = failure instanceof RestError && failure.offline
  return wasOffline ? 'You are offline.' : 'Some error occurred!'
}

/** "85%" is 85. */
const percentOf = (reading?: string | null) => Number(reading?.replaceAll('%', '')) || 0

const actionButton = 'size-32 rounded-full bg-line text-ink'

function Banner(banner: TicketBanner) {
  const navigator = useNavigator()
  const details = useHolder(DriverDetailsController)
  return (
    <div className="flex flex-wrap items-center justify-end gap-12 border-t border-edge pt-12">
      {banner.imageUrl && <RemoteImage address={banner.imageUrl} alt="" width={38} height={38} />}
      {/* Measured in lines: with large text the button goes below. */}
      <div className="medium-14 min-w-min grow basis-[4.3lh]">
        <p className={banner.titleColor}>{banner.title}</p>
        <p className="regular-12 text-[#bf9636]">{banner.subtitle}</p>
      </div>
      <div className="flex shrink-0 items-center gap-12">
        <AppButton
          label={banner.buttonText}
          className={`medium-14 min-h-32 px-12 ${banner.buttonColor}`}
          onTap={() => banner.action(details.state.currentVehicle, navigator)}
        />
        {banner.closable && (
          <AppButton.smallIcon
            label="Close"
            className="size-16 text-dim"
            onTap={() => details.add({ kind: 'CloseBanner' })}
          >
            <X size={16} />
          </AppButton.smallIcon>
        )}
      </div>
    </div>
  )
}
