/*
 * Puts together the whole card of a truck: pictures, headline, seller, price and a save button.
 * The card owns the number of the picture in view; the pager changes it by scrolling, and the
 * popup and the save button follow it. One function opens the photos, whether the tap falls on a
 * picture or on a plain part of the card.
 */
import { useMemo, useState } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder } from '../../../toolkit/scope'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { BuyerActivityUseCases } from '../../api/buyerUseCases'
import type { ListingCard } from '../../api/listings'
import heartBorder from '../../assets/images/heart_border.svg'
import heartFilled from '../../assets/images/heart_filled.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { ListingMediaPopup } from '../gallery/ListingMediaPopup'
import { type OnSaveChange, useSaveToggle } from '../useSaveToggle'
import { ListingHeadline, titleOf } from './ListingHeadline'
import { ListingMediaPager } from './ListingMediaPager'
import { type CardPlace, listingPairs } from './listingEvents'
import { mediaOf } from './listingMedia'
import { PriceRow } from './PriceRow'
import { SellerRow } from './SellerRow'

type TruckListingCardProps = { listing: ListingCard; place: CardPlace; onSaveChange?: OnSaveChange }

/** A truck for sale. A tap shows its photos; what has a button of its own does only that. */
export function TruckListingCard({ listing, place, onSaveChange }: TruckListingCardProps) {
  const navigator = useNavigator()
  const store = useHolder(BuyerFilterStore)
  // mediaOf builds a new array at each call. The memo keeps the same one while the listing stays
  // the same, so turning a slide does not make another.
  const media = useMemo(() => mediaOf(listing), [listing])
  const [slide, setSlide] = useState(0)
  // Without media there is no item at slide 0, and the optional chaining makes this false.
  const isVideo = media[slide]?.kind === 'video'

  // Reports the tap, then opens the popup at the slide in view.
  function openMedia() {
    void BuyerActivityUseCases.recordListingEvent('imgClick', listing.order_id)
    const track = (event: string, pairs: object) =>
      MarketplaceTracker.trackClick(event, 'buy_truck', 'vehicle_card', { ...pairs })
    // The two checks are independent: a tap on a video in the buyer's list sends both events,
    // while a photo among the saved trucks sends neither.
    if (isVideo) track('video_cta', { vehicle_number: listing.vehicle_no })
    if (place.screen === 'buy_truck')
      track('view_vehicle_card', listingPairs(listing, place, store))
    showTransparentBottomSheet(
      navigator,
      <ListingMediaPopup
        listing={listing}
        place={place}
        media={media}
        opened={slide}
        onSaveChange={onSaveChange}
      />,
    )
  }

  // The first button covers the card from below. The blocks over it let taps fall through, except
  // for the pager and the buttons inside them, which take their own. Without media that button is
  // left out, so a tap on plain parts does nothing.
  return (
    <article className="relative rounded-12 border border-line bg-white">
      {media.length > 0 && (
        <button
          type="button"
          aria-label={`Photos: ${titleOf(listing)}`}
          className="absolute inset-0"
          onClick={openMedia}
        />
      )}
      <div className="pointer-events-none relative *:pointer-events-auto">
        <ListingMediaPager media={media} slide={slide} onSlide={setSlide} onTap={openMedia} />
      </div>
      <div className="pointer-events-none relative flex flex-col gap-12 p-12 [&_button]:pointer-events-auto">
        <div>
          <ListingHeadline listing={listing} />
        </div>
        <hr className="border-line" />
        <SellerRow listing={listing} screen={place.screen} />
        <hr className="border-line" />
        <PriceRow listing={listing} place={place} />
      </div>
      <SavePill listing={listing} isVideo={isVideo} onSaveChange={onSaveChange} />
    </article>
  )
}

type SavePillProps = { listing: ListingCard; isVideo: boolean; onSaveChange?: OnSaveChange }

/**
 * Lies beside the other blocks in the card and comes last, so it is painted over the pictures and
 * its taps do not reach openMedia.
 */
function SavePill({ listing, isVideo, onSaveChange }: SavePillProps) {
  const [isSaved, toggle] = useSaveToggle(listing, onSaveChange)
  // The second word is passed on only while the video is the slide in view.
  return (
    <button
      type="button"
      aria-pressed={isSaved}
      className="absolute top-0 right-0 p-8"
      onClick={() => toggle('vehicle_card', ...(isVideo ? ['video_pop_up'] : []))}
    >
      <span className="floating medium-14 flex min-h-32 items-center gap-4 rounded-full px-10">
        <img src={isSaved ? heartFilled : heartBorder} alt="" className="size-18" />
        सेव
      </span>
    </button>
  )
}
