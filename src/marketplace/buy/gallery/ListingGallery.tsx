import { useRef, useState } from 'react'
import { useHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { callNumber } from '../../../widgets/callNumber'
import { Carousel } from '../../../widgets/carousel/Carousel'
import { PinchZoomView } from '../../../widgets/PinchZoomView'
import type { ListingCard } from '../../api/listings'
import whatsAppIcon from '../../assets/images/fill_whatsapp-icon.svg'
import heartBorder from '../../assets/images/heart_border.svg'
import heartFilled from '../../assets/images/heart_filled.svg'
import phoneIcon from '../../assets/images/phone_icon.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { chatWithSeller } from '../card/contactSeller'
import { titleOf } from '../card/ListingHeadline'
import { type CardPlace, listingPairs } from '../card/listingEvents'
import type { CarousalMediaItem } from '../card/listingMedia'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { type OnSaveChange, useSaveToggle } from '../useSaveToggle'
import { ListingPhoto } from './ListingPhoto'
import { ListingVideo } from './ListingVideo'

export type ListingGalleryProps = {
  listing: ListingCard
  place: CardPlace
  media: CarousalMediaItem[]
  /** The slide that it opens on. */
  opened: number
  onSaveChange?: OnSaveChange
}

export function ListingGallery({
  listing,
  place,
  media,
  opened,
  onSaveChange,
}: ListingGalleryProps) {
  const store = useHolder(BuyerFilterStore)
  const [slide, setSlide] = useState(opened)
  const [isSaved, toggleSaved] = useSaveToggle(listing, onSaveChange)
  const watched = useRef(0) // seconds; the video itself is gone when the gallery closes
  const isVideo = media[slide]?.kind === 'video'
  const vehicle = { vehicle_number: listing.vehicle_no }

  const trackStop = () =>
    MarketplaceTracker.trackView('stop_video', 'buy_truck', 'vehicle_card', {
      ...vehicle,
      watch_time: Math.floor(watched.current),
    })
  useOpened(() => {
    if (isVideo) MarketplaceTracker.trackView('video_pop_up', 'buy_truck', 'video_pop_up', vehicle)
    return trackStop
  })

  function turnTo(next: number) {
    if (isVideo) trackStop()
    const pairs = listingPairs(listing, place, store)
    MarketplaceTracker.trackClick('view_image_btn', 'buy_truck', 'vehicle_card', {
      ...pairs,
      index: pairs.index ?? '',
    })
    setSlide(next)
  }

  function contact(kind: 'call' | 'whatsapp') {
    const event = `${kind}_btn`
    const pairs = listingPairs(listing, place, store)
    MarketplaceTracker.trackClick(event, 'buy_truck', 'vehicle_card', pairs)
    if (isVideo) MarketplaceTracker.trackClick(event, 'buy_truck', 'video_pop_up', vehicle)
    void (kind === 'call' ? callNumber : chatWithSeller)(listing.user_info.phone_no)
  }

  return (
    <div className="flex flex-col gap-12 p-16">
      <header className="flex items-center gap-8">
        <h2 className="bold-16 min-w-0 grow">{`${titleOf(listing)} model`}</h2>
        <AppButton.icon
          label={isSaved ? 'Remove from saved' : 'Save'}
          onTap={() => toggleSaved('image_pop_up', ...(isVideo ? ['video_pop_up'] : []))}
        >
          <img src={isSaved ? heartFilled : heartBorder} alt="" className="size-24" />
        </AppButton.icon>
      </header>
      <Carousel
        label="Photos"
        index={slide}
        onSlide={turnTo}
        arrows
        swipe={false}
        className="h-400 max-h-[55vh] bg-page"
      >
        {media.map(({ kind, url, picture }, i) => (
          <PinchZoomView key={url}>
            {kind === 'image' ? (
              <ListingPhoto address={url} />
            ) : (
              <ListingVideo
                address={url}
                poster={picture}
                playing={i === slide}
                onWatched={seconds => {
                  watched.current = seconds
                }}
              />
            )}
          </PinchZoomView>
        ))}
      </Carousel>
      <div className="flex gap-12 *:flex-1">
        <AppButton.filled
          onTap={() => contact('whatsapp')}
          className="border border-line bg-white text-ink"
        >
          <img src={whatsAppIcon} alt="" className="size-24" />
          चैट करें
        </AppButton.filled>
        <AppButton.filled onTap={() => contact('call')} className="bg-ink">
          <img src={phoneIcon} alt="" className="size-18" />
          कॉल करें
        </AppButton.filled>
      </div>
    </div>
  )
}
