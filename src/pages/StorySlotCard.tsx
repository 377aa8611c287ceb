/*
 * Draws one story as a tappable card with its picture, caption and play icon, each only as far as
 * the story has the element for it. A tap tracks the click and opens the player at this story's
 * place.
 */
import { gpsContent } from '../core/staticContent'
import { AppButton } from '../widgets/AppButton'
import { BrokenPicture, RemoteImage } from '../widgets/RemoteImage'
import { elementOf, type PageComponent } from './bannerPage'
import { HomeBannerStore } from './homeBannerStore'
import { useBannerRoutes } from './routes'
import { trackAwarenessPopupClick } from './storyAnalytics'

type StorySlotCardProps = {
  story: PageComponent
  /** Among all stories. */
  place: number
  /**
   * Shrinks the caption and the play icon, for cards that share a row.
   */
  isSmall: boolean
}

/** A story of the pop-up. A tap plays all of them, beginning with this one. */
export function StorySlotCard({ story, place, isSmall }: StorySlotCardProps) {
  const { open } = useBannerRoutes()
  // The picture's address is kept in the route of the thumbnail's click action; it is shown here,
  // not opened.
  const picture = elementOf(story, 'thumbnail')?.onClickAction?.route
  const caption = elementOf(story, 'text')?.name
  const iconSide = isSmall ? 32 : 62

  function openStories() {
    const { storyComponents: stories } = HomeBannerStore
    // The click is tracked with the full list from the store, not only the cards on the pop-up.
    trackAwarenessPopupClick('slot', story.id, stories, stories.length)
    // `place` has to count within that full list, as the player picks its first story by it.
    open('statusScreen', place)
  }

  return (
    <AppButton
      aria-label={caption ?? `Story ${place + 1}`}
      className="relative overflow-hidden rounded-12 border-2 border-edge"
      onTap={openStories}
    >
      {picture ? (
        <RemoteImage
          address={picture}
          alt=""
          fit="cover"
          className="absolute inset-0"
          error={<BrokenPicture />}
        />
      ) : (
        <BrokenPicture />
      )}
      {caption && (
        <span
          className={`${isSmall ? 'medium-16' : 'medium-24'} absolute inset-x-0 bottom-0 bg-linear-to-t from-black/70 pt-32 pr-12 pb-12 pl-16 text-left leading-[1.2] wrap-anywhere`}
        >
          <span className="line-clamp-3">{caption}</span>
        </span>
      )}
      {elementOf(story, 'playButton') && (
        <RemoteImage
          address={gpsContent('img/arpt_play_icon.png')}
          alt=""
          width={iconSide}
          height={iconSide}
          className="absolute"
        />
      )}
    </AppButton>
  )
}
