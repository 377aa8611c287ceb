/*
 * Turns the message that comes with a truck into a banner with texts, colours, a picture and an
 * action for its button. The category picks the kind of banner, and for alerts a table keyed by
 * state is laid over common defaults. Building a banner reports nothing; views are reported by a
 * separate function that takes the same message. Actions are handed the truck and the navigator
 * when they are called, so a banner holds neither.
 */
import { GpsHostBridge } from '../../../core/gpsHostBridge'
import { gpsContent } from '../../../core/staticContent'
import type { PageOpener } from '../../../toolkit/navigator'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import type { VehicleBottomMessage, VehicleSummary } from '../../api/vehicleSummary'
import networkError from '../../assets/images/center_error_icon.svg'
import { launchContext } from '../../launchContext'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { MaintenanceQuestionSheet } from '../controls/MaintenanceQuestionSheet'
import { InfoActionSheet } from '../menus/InfoActionSheet'
import { openVehicleTicket, raiseVehicleTicket } from '../menus/vehicleScreenLinks'

/** What needs the owner's attention, and what he can do about it. */
export type TicketBanner = {
  title?: string | null
  titleColor: string
  subtitle?: string | null
  imageUrl?: string
  buttonText: string
  buttonColor: string
  action: (vehicle: VehicleSummary, navigator: PageOpener) => void
  /**
   * Set for the penalty banner alone.
   */
  closable?: boolean
}

export const TicketBannerBuilder = {
  build(message: VehicleBottomMessage | null): TicketBanner | undefined {
    // A null message matches no case, so it ends in undefined just like an unknown category.
    switch (message?.messageCategory) {
      case 'TICKET':
        // The status is compared as exact text: 'Payment Pending' offers payment, any other status
        // opens the ticket.
        return {
          title: message.message,
          titleColor: 'text-ink',
          subtitle: message.ticketStatus,
          imageUrl: gpsContent('img/gps_inprogress.png'),
          buttonColor: 'bg-brand',
          ...(message.ticketStatus === 'Payment Pending'
            ? { buttonText: 'Pay Now', action: () => payTicket(message) }
            : {
                buttonText: 'View Details',
                // Takes the first ticket of the list; an empty list passes undefined.
                action: () => openVehicleTicket(message.ticketId[0]?.toString()),
              }),
        }
      case 'ALERT':
        // The table entry is spread last, so its action wins. 'WIRE_CUT' gives the title 'Wire
        // cut' and a question first, while a state that isn't in the table leaves the banner
        // without title or picture, and its button raises the ticket directly.
        return {
          titleColor: 'text-alert',
          buttonText: 'Raise complaint',
          buttonColor: 'bg-alert',
          ...(alerts.get(message.state) ?? { action: raiseVehicleTicket }),
        }
      case 'PENALTY':
        // The category isn't enough for a penalty; without this flag there is no banner.
        if (!message.showPenaltyElement) return undefined
        return {
          title: message.message,
          titleColor: 'text-[#bf9636]',
          imageUrl: gpsContent('img/gps_renewal_logo.png'),
          buttonText: 'Recharge',
          buttonColor: 'bg-brand',
          action: renewSubscription,
          closable: true,
        }
    }
  },
}

/**
 * A penalty or a missing message is not reported.
 */
export function trackBannerView(message: VehicleBottomMessage | null): void {
  if (message?.messageCategory === 'TICKET') trackTicketView(message)
  if (message?.messageCategory === 'ALERT') {
    TrackingAnalytics.trackView('map_view', 'raise_ticket_btn')
  }
}

function trackTicketView({ ticketId }: VehicleBottomMessage): void {
  // An empty list is sent as the text 'null', so the event keeps its `ticket_id` pair.
  TrackingAnalytics.trackView('map_view', 'view_ticket_btn', {
    pairs: { ticket_id: String(ticketId[0] ?? null) },
  })
}

function payTicket(message: VehicleBottomMessage): void {
  GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_TICKET_PAY', {
    orderId: message.orderId?.toString(),
  })
  trackTicketView(message)
}

function renewSubscription({ vId, hardwareType: hardware }: VehicleSummary): void {
  const { vNo: vNum } = launchContext()
  // The local names double as keys of the message, so renaming `vNum` or `hardware` would change
  // what the host receives.
  GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_RENEWAL_EXPERING', { vId, vNum, hardware })
}

/**
 * Filled once, when the module loads. The sheet functions below can be named here already because
 * function declarations are hoisted. Button text and colours are not part of an entry and stay as
 * `build` sets them.
 */
const alerts = new Map<string | null, Pick<TicketBanner, 'title' | 'imageUrl' | 'action'>>([
  [
    'WIRE_CUT',
    {
      title: 'Wire cut',
      imageUrl: gpsContent('img/gps_ticket_wire_cut.png'),
      action: showWireCutSheet,
    },
  ],
  [
    'LOW_NETWORK',
    {
      title: 'Low Network',
      imageUrl: gpsContent('img/gps_lownetwork.png'),
      action: showLowNetworkSheet,
    },
  ],
  [
    'GPS_ISSUES',
    {
      title: 'Facing GPS issues ?',
      imageUrl: gpsContent('img/gps_GPSIssues.png'),
      action: raiseVehicleTicket,
    },
  ],
])

/**
 * The truck is not handed on, since the question sheet reads it from the shared holder itself.
 */
function showWireCutSheet(_: VehicleSummary, navigator: PageOpener): void {
  showTransparentBottomSheet(navigator, <MaintenanceQuestionSheet />)
  TrackingAnalytics.trackClick('map_view', 'raise_ticket_btn')
}

/**
 * The sheet's button keeps this `vehicle`, so the complaint is raised for the truck the action was
 * called with, even if the list changes meanwhile.
 */
function showLowNetworkSheet(vehicle: VehicleSummary, navigator: PageOpener): void {
  showTransparentBottomSheet(
    navigator,
    <InfoActionSheet
      picture={<img src={networkError} alt="" className="size-50" />}
      title="Vehicle in Low Network"
      message="Please wait for 3 hrs before raising a complaint"
      button="Raise complaint"
      onButton={() => raiseVehicleTicket(vehicle)}
      goBack="Go back"
    />,
  )
  // Counts the tap on the banner, whatever is chosen in the sheet afterwards.
  TrackingAnalytics.trackClick('map_view', 'raise_ticket_btn')
}
