/*
 * Shows the banner's title, an optional subtitle and up to three story cards, all read from
 * `HomeBannerStore`. Opening it reports the story as closed to the service and tracks the view
 * with the number of cards shown. The cross tracks a click and leaves the module, while taps on
 * the cards are handled by `StorySlotCard`.
 */
import '@fontsource-variable/caveat'
import { gpsContent } from '../core/staticContent'
import { useNavigator } from '../toolkit/navigator'
import { useOpened } from '../toolkit/useOpened'
import { PageFrame } from '../widgets/PageFrame'
import { RemoteImage } from '../widgets/RemoteImage'
import { ServerText } from '../widgets/serverDriven'
import { reportStoryClosed } from './api/pagesService'
import type { PageComponent } from './bannerPage'
import { CloseButton } from './CloseButton'
import { HomeBannerStore } from './homeBannerStore'
import { StorySlotCard } from './StorySlotCard'
import { trackAwarenessPopupClick, trackAwarenessPopupView } from './storyAnalytics'

/** A pop-up with the banner's words and its first stories. */
export function HomeScreen() {
  const { leaveModule } = useNavigator()
  // Read directly and not through a holder hook, so the store has to be filled before this
  // renders; a later change wouldn't draw the screen again by itself.
  const { storyComponents: stories, headerComponents } = HomeBannerStore
  // Either line may be missing. `HeaderLine` copes with a missing title, and without a subtitle
  // its whole row goes, star included.
  const [title, subtitle] = headerComponents
  // Cutting from the front keeps each card's place equal to its place among all stories, which
  // `StorySlotCard` passes on to open the right one. `layouts` has entries for none to three
  // cards, so a higher limit needs a new entry there.
  const slots = stories.slice(0, 3)
  useOpened(() => {
    reportStoryClosed()
    trackAwarenessPopupView(stories, slots.length)
  })
  const close = () => {
    trackAwarenessPopupClick('cross', '', stories, slots.length)
    leaveModule()
  }
  return (
    <PageFrame className="bg-[#d6e3d6]">
      <div className="absolute inset-x-0 top-0 h-1/2 rounded-b-12 bg-linear-to-br from-[#d8e1cf] to-[#b2c3a1]" />
      <div className="relative flex min-h-full flex-col px-16 pt-16 pb-20">
        <div className="flex items-start justify-between gap-12">
          <div>
            <HeaderLine line={title} size={26} className={HAND_WRITTEN} />
          </div>
          <CloseButton picture="gps_arpt_cross_icon" onTap={close} />
        </div>
        {subtitle && (
          <div className="mt-4 flex items-center gap-6">
            <HeaderLine line={subtitle} size={24} />
            <RemoteImage
              address={gpsContent('img/gps_arpt_star_icon.png')}
              alt=""
              width={26}
              height={21}
            />
          </div>
        )}
        <div className={`mt-16 grid grow gap-16 ${layouts[slots.length]}`}>
          {[...slots.entries()].map(([place, story]) => (
            <StorySlotCard
              key={place}
              story={story}
              place={place}
              isSmall={slots.length === 3 && place > 0}
            />
          ))}
        </div>
      </div>
    </PageFrame>
  )
}

/**
 * Tailwind reads the underscore as a space, which gives the family name 'Caveat Variable' from the
 * font imported above.
 */
const HAND_WRITTEN = "font-[family-name:'Caveat_Variable',var(--font-sans)]"

/** By the number of stories. */
const layouts = [
  '',
  'min-h-160',
  'min-h-320 grid-rows-2',
  'min-h-320 grid-cols-2 grid-rows-[2fr_1fr] *:first:col-span-2',
]

type HeaderLineProps = { line: PageComponent | undefined; size: number; className?: string }

function HeaderLine({ line, size, className }: HeaderLineProps) {
  const style = line?.style
  // A size of '18' is used as 18, while '18px', zero or a missing value falls back to `size`,
  // because `Number` gives NaN or 0. Weight and colour fall back only when they are absent.
  const look = {
    size: Number(style?.['font-size']) || size,
    weight: style?.['font-weight'] ?? 500,
    colour: style?.color ?? '#444444',
  }
  return <ServerText text={line?.name} look={look} className={className} />
}
