/*
 * Shows the owner one listing's figures in a sheet: the views in the heading, then rows for
 * photos, papers and contacts, some of which lead on to something to do. The counts and the
 * remarks come from the listing as it was handed in; nothing is fetched here. Each row's handler
 * reports its click first and then moves on to a page or to another sheet.
 */
import { ChartNoAxesColumn, ChevronRight } from 'lucide-react'
import type { SellerAnalyticsTileType } from '../../../core/enums'
import { useNavigator, usePage } from '../../../toolkit/navigator'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import type { ButtonEventStats, SellerOrder } from '../../api/sellerListings'
import callPicture from '../../assets/images/call_colored.svg'
import docsPicture from '../../assets/images/docs_colored.svg'
import truckPicture from '../../assets/images/truck_colored.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { DocumentStatusSheet } from '../../widgets/DocumentStatusSheet'

const SCREEN = 'sell_truck'
const SHEET = 'message_bottom_sheet'

/** How often buyers called the owner about a truck, or wrote. */
export const contactCount = ({ call_btn_event, whatsapp_btn_event }: SellerOrder) =>
  call_btn_event.count + whatsapp_btn_event.count

type ListingMessagesSheetProps = {
  listing: SellerOrder
  /** What its events tell: the truck, and the message that the owner tapped. */
  about: { vehicle_number: string; msg_type: string }
}

/** What buyers did with a listing, and what the owner can do about it. */
export function ListingMessagesSheet({ listing, about }: ListingMessagesSheetProps) {
  const page = usePage()
  const navigator = useNavigator()
  const { open } = useMarketplaceRoutes()
  useOpened(() => MarketplaceTracker.trackView(SHEET, SCREEN, SHEET, about))
  // For the rows, whose clicks carry the vehicle number alone. The view, the cross and the closing
  // button report all of `about`, with the message type.
  const track = (name: string) =>
    MarketplaceTracker.trackClick(name, SCREEN, SHEET, { vehicle_number: about.vehicle_number })

  const { order_id, view_count, call_btn_event, img_click_event, paper_btn_event } = listing
  // Closes the sheet before it opens the stored listing, so the sheet isn't left in between when
  // the owner comes back.
  const openMorePhotos = () => {
    track('more_photos_cta')
    page.close()
    open('stored_listing', { orderId: order_id!, opensPhotos: true })
  }
  // Puts the sheet about documents in the place of this one. It hands over the vehicle number
  // only, not the listing.
  const openDocumentStatus = () => {
    track('paper_cta')
    page.close()
    showTransparentBottomSheet(
      navigator,
      <DocumentStatusSheet vehicleNumber={about.vehicle_number} />,
    )
  }
  // Reports the tap in any case, then opens the contacts if there are some to show. Unlike the two
  // handlers above, it doesn't close the sheet.
  const openBuyerContacts = () => {
    track('view_contact_cta')
    // With 0 calls and 2 messages the sum is 2 and the page opens; with 0 and 0 the tap leads
    // nowhere.
    if (order_id && contactCount(listing) > 0) open('seller_contact', order_id)
  }
  return (
    <CloseableBottomSheet
      onClose={() => MarketplaceTracker.trackClick('cross_btn', SCREEN, SHEET, about)}
      header={
        <ChartNoAxesColumn
          size={46}
          className="-mt-23 rounded-full bg-[#f0edff] p-9 text-[#6e4aed]"
        />
      }
    >
      <div className="px-16 pt-40 pb-16">
        <h2 className="semiBold-20 pb-16 text-center">
          {`${view_count ?? 0} लोगों ने आपकी लिस्टिंग देखी`}
        </h2>
        <div className="divide-y divide-line">
          <ListingMessageRow
            picture={truckPicture}
            count={img_click_event.count}
            message="लोगों ने गाड़ी की फ़ोटो देखी"
            stats={img_click_event}
            onTap={openMorePhotos}
          />
          <ListingMessageRow
            picture={docsPicture}
            count={paper_btn_event.count}
            message="लोगों ने गाड़ी की कागज़ी स्तिथि देखी"
            stats={paper_btn_event}
            onTap={openDocumentStatus}
          />
          <ListingMessageRow
            picture={callPicture}
            count={contactCount(listing)}
            message="लोगों ने आपको संपर्क किया"
            stats={call_btn_event}
            isActionable={call_btn_event.positive !== null}
            onTap={openBuyerContacts}
          />
        </div>
        <AppButton.filled
          label="हाँ, समझ गया"
          className="mt-40"
          onTap={() => {
            MarketplaceTracker.trackClick('understand_cta', SCREEN, SHEET, about)
            page.close()
          }}
        />
      </div>
    </CloseableBottomSheet>
  )
}

/**
 * The count is handed in apart from `stats`, because the contacts row shows calls and messages
 * added up but takes its remark from the calls alone.
 */
type ListingMessageRowProps = {
  picture: string
  count: number
  message: string
  /** What the service says to it. */
  stats: ButtonEventStats
  /** Leads on also where nothing is wrong. */
  isActionable?: boolean
  /**
   * Called only if the row leads on, since the button is disabled otherwise.
   */
  onTap: () => void
}

/**
 * Text colour of the remark. The Record type asks for an entry for each tile type, so a new type
 * doesn't compile until it has one here.
 */
const tones: Record<SellerAnalyticsTileType, string> = {
  idle: '',
  positive: 'text-safe',
  negative: 'text-alert',
}

/**
 * Draws one row as a button. Under the message stands the negative remark if there is one, else
 * the positive one; with both null that line stays empty.
 */
function ListingMessageRow({
  picture,
  count,
  message,
  stats: { negative, positive },
  isActionable = false,
  onTap,
}: ListingMessageRowProps) {
  // Negative wins if both remarks are set, in step with `negative ?? positive` below, so colour
  // and text belong together.
  const tone = negative !== null ? 'negative' : positive !== null ? 'positive' : 'idle'
  // A photo row with only a positive remark has the tone 'positive' and no `isActionable`: no
  // arrow, and the button is disabled. The contacts row leads on with either remark, as it sets
  // `isActionable` when there is a positive one.
  const leadsOn = isActionable || tone === 'negative'
  return (
    <button
      type="button"
      disabled={!leadsOn}
      className="flex min-h-72 w-full items-center gap-16 py-8 text-left"
      onClick={onTap}
    >
      <img src={picture} alt="" className="size-40" />
      <span className="min-w-0 grow">
        <span className="regular-18 block">
          <b className="mr-4 font-semibold">{count}</b> {message}
        </span>
        <span className={`medium-14 block ${tones[tone]}`}>{negative ?? positive}</span>
      </span>
      {leadsOn && <ChevronRight size={28} className="shrink-0 text-muted" />}
    </button>
  )
}
