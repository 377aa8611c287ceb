/*
 * Plays the banner's stories one after another, with progress segments and a cross above the
 * viewer. A `StoryTrayController` made for this screen holds the order and the current state,
 * which the progress row and the viewer follow. Opening starts the stories and reports them; the
 * cross and the device's back key both end in `leave`.
 */
import { useBackKey, useNavigator } from '../toolkit/navigator'
import { useHolderState, useOwn } from '../toolkit/scope'
import { useOpened } from '../toolkit/useOpened'
import { PageFrame } from '../widgets/PageFrame'
import { reportStoryClosed } from './api/pagesService'
import { CloseButton } from './CloseButton'
import { HomeBannerStore, swapWithFirst } from './homeBannerStore'
import { StoryProgressRow } from './StoryProgressRow'
import { StoryViewer } from './StoryViewer'
import { trackStoryTrayView } from './storyAnalytics'
import { StoryTrayController } from './storyTrayController'

/** Plays the stories over the whole screen. The one at `first` changes places with the first. */
export function StatusScreen({ first = 0 }: { first?: number }) {
  const tray = useOwn(
    () => new StoryTrayController(swapWithFirst(HomeBannerStore.storyComponents, first)),
  )
  const state = useHolderState(tray)
  const { leaveModule } = useNavigator()
  useOpened(() => {
    tray.add({ kind: 'StartStories' })
    reportStoryClosed()
    trackStoryTrayView(HomeBannerStore.storyComponents, tray.stories)
  })
  // Tracks the way out before the module is left.
  const leave = (clickType: 'cross' | 'device back') => {
    tray.trackClick(clickType)
    leaveModule()
  }
  // Back leaves the whole module, as the cross does, and not just this page.
  useBackKey(() => leave('device back'))
  // The loading state carries no media. Without a colour the inline background is undefined, and
  // the white of the class shows through.
  const media = state.kind === 'StoryLoading' ? undefined : state.media
  return (
    <div className="absolute inset-0 bg-white" style={{ background: media?.colour }}>
      <PageFrame className="">
        <div className="flex h-full flex-col gap-16 px-16 py-32">
          <div className="flex items-center gap-14">
            <StoryProgressRow stories={tray.stories.length} state={state} />
            <CloseButton picture="gps_arpt_cross_black_icon" onTap={() => leave('cross')} />
          </div>
          <StoryViewer tray={tray} />
        </div>
      </PageFrame>
    </div>
  )
}
