/*
 * Shows four messages about one listing in a carousel that turns by itself, and opens a sheet with
 * all the figures on a tap. The index of the current slide ties it together: the carousel and the
 * arrow button both set it, and the tracking details are worked out from it on each render. Once
 * the ticker is in sight, a coach mark may point to it, and its okay button reports through a
 * callback that the ticker hands down.
 */
import { CircleArrowRight } from 'lucide-react'
import { type RefObject, useRef, useState } from 'react'
import { SellScreenMessageTypeEnum } from '../../../core/enums'
import { useNavigator, usePage } from '../../../toolkit/navigator'
import { AppButton } from '../../../widgets/AppButton'
import { Carousel } from '../../../widgets/carousel/Carousel'
import { showCoachMarks } from '../../../widgets/coachMarks'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { useWhileInSight } from '../../../widgets/useWhileInSight'
import type { SellerOrder } from '../../api/sellerListings'
import callIcon from '../../assets/images/ic_call_purple.svg'
import docIcon from '../../assets/images/ic_doc_purple.svg'
import eyeIcon from '../../assets/images/ic_eye_purple.svg'
import truckIcon from '../../assets/images/ic_truck_purple.svg'
import { CoachMarkPreferences } from '../../coachMarkPreferences'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { contactCount, ListingMessagesSheet } from './ListingMessagesSheet'

/**
 * In milliseconds; the carousel gets it as its autoplay time.
 */
const TURN_MS = 7000
/**
 * How long the hint waits, in milliseconds, once the ticker is in sight.
 */
const REST_MS = 500

/**
 * The slides in their order. An index into this list picks the slide as well as the `msg_type`
 * that is tracked, so the two can't drift apart. Each `type` also serves as the React key and may
 * not occur twice.
 */
const messages: {
  type: keyof typeof SellScreenMessageTypeEnum
  icon: string
  text: (listing: SellerOrder) => string
}[] = [
  {
    type: 'listingView',
    icon: eyeIcon,
    // A listing without a view count reads as 0 views.
    text: ({ view_count }) => `आपकी लिस्टिंग ${view_count ?? 0} लोग देख चुके है`,
  },
  {
    type: 'photo',
    icon: truckIcon,
    text: ({ img_click_event }) => `आपकी गाड़ी की फ़ोटो को ${img_click_event.count} लोगों ने देखा`,
  },
  {
    type: 'docs',
    icon: docIcon,
    text: ({ paper_btn_event }) =>
      `आपकी गाड़ी की कागज़ी स्तिथि को ${paper_btn_event.count} लोगों ने देखा`,
  },
  {
    type: 'contacts',
    icon: callIcon,
    // Calls and messages together, by the same sum that the sheet shows.
    text: listing => `आपको ${contactCount(listing)} खरीददारों ने संपर्क करने की कोशिश की`,
  },
]

/** Tells by turns what buyers did with a listing. A tap tells it all. */
export function ListingEngagementTicker({ listing }: { listing: SellerOrder }) {
  const navigator = useNavigator()
  const ticker = useRef<HTMLDivElement>(null)
  // The arrow button wraps it round: from the last slide it goes to (3 + 1) % 4 = 0.
  const [index, setIndex] = useState(0)
  // Follows the slide on show: at index 2 the type is that of 'docs'. The sheet gets this object
  // too, so its events name the message that was tapped.
  const about = {
    vehicle_number: listing.vehicle_no ?? '',
    msg_type: SellScreenMessageTypeEnum[messages[index]!.type],
  }
  useHint(ticker, () =>
    MarketplaceTracker.trackClick('okay_btn', 'sell_truck', 'educate_card', about),
  )
  const openSheet = () => {
    MarketplaceTracker.trackClick('view_message_cta', 'sell_truck', 'vehicle_card', about)
    showTransparentBottomSheet(navigator, <ListingMessagesSheet listing={listing} about={about} />)
  }
  return (
    <div ref={ticker} className="flex items-center bg-[#f0edff] text-[#6e4aed]">
      <Carousel
        label="What buyers did"
        index={index}
        onSlide={setIndex}
        endless
        autoplayMs={TURN_MS}
        className="min-w-0 grow"
      >
        {messages.map(({ type, icon, text }) => (
          <button
            key={type}
            type="button"
            className="medium-12 flex min-h-44 w-full items-center gap-8 py-4 pl-12 text-left"
            onClick={openSheet}
          >
            <img src={icon} alt="" className="size-16" />
            {text(listing)}
          </button>
        ))}
      </Carousel>
      <AppButton
        aria-label="Next message"
        className="size-44 shrink-0 text-inherit"
        onTap={() => setIndex((index + 1) % messages.length)}
      >
        <CircleArrowRight size={16} />
      </AppButton>
    </div>
  )
}

/** Points the ticker out, once on each phone. */
function useHint(ticker: RefObject<HTMLElement | null>, onOkay: () => void) {
  const navigator = useNavigator()
  useWhileInSight(ticker, 1, () => {
    // The flag is taken only when the timer fires, so a wait that is cancelled before then doesn't
    // use up the hint.
    const timer = setTimeout(async () => {
      if (await CoachMarkPreferences.take('flutterShowSellerCoachMark'))
        void showCoachMarks(navigator, [
          { target: ticker, bubble: <TickerHint onOkay={onOkay} />, side: 'above' },
        ])
    }, REST_MS)
    // Cancels a hint that is still waiting; once the timer has fired, this no longer holds it
    // back.
    return () => clearTimeout(timer)
  })
}

function TickerHint({ onOkay }: { onOkay: () => void }) {
  const page = usePage()
  return (
    <div className="flex flex-col items-end gap-12 p-16">
      <p className="regular-14 text-center whitespace-pre-line">
        {'क्लिक करके जानें की आपकी गाड़ी को\nकितने लोगों ने देखा'}
      </p>
      <button
        type="button"
        className="medium-16 -m-12 min-h-48 px-12 text-brand"
        onClick={() => {
          onOkay()
          page.close()
        }}
      >
        ठीक है
      </button>
    </div>
  )
}
