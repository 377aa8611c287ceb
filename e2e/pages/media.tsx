/*
 * Lays out a video tile, a pinch-zoom area and a set of painters and clippers on one scrolling
 * page inside a ModuleHost. The tile's callbacks write to window.notices, while the painted shapes
 * are there only to be looked at. A non-empty address hash replaces the video by a file that
 * cannot play.
 */
import '../../src/styles.css'
import { ModulePages } from '../../src/toolkit/ModulePages'
import { ModuleHost } from '../../src/toolkit/moduleHost'
import {
  CutoutFrameClipper,
  DownTriangleClipper,
  UpTriangleClipper,
} from '../../src/widgets/clippers'
import { LoadView } from '../../src/widgets/LoadView'
import { PinchZoomView } from '../../src/widgets/PinchZoomView'
import {
  DashedBorderPainter,
  RipplePainter,
  SemicircleArcPainter,
  ShineSweepPainter,
  SlantedBackgroundPainter,
  SliderDotThumb,
  TrianglePainter,
} from '../../src/widgets/painters'
import { VideoThumbnailTile } from '../../src/widgets/VideoThumbnailTile'

declare global {
  interface Window {
    notices: string[]
  }
}

/**
 * One array under two names, so it must be added to and not replaced.
 */
const notices: string[] = (window.notices = [])
/**
 * Returns a handler that adds the video's length in whole seconds: a video of 12.4 seconds gives
 * "close 12". Before the metadata has loaded the duration is NaN, and the text then ends in "NaN".
 */
const tell = (notice: string) => (video: HTMLVideoElement) =>
  void notices.push(`${notice} ${Math.round(video.duration)}`)

const host = new ModuleHost(document.getElementById('app')!, {
  leave: () => {},
  waiting: <LoadView />,
  failed: retry => <LoadView onRetry={retry} />,
})
// The phone's back key.
window.addEventListener('keydown', event => event.key === 'F9' && host.back())
void host.open(async () => <ModulePages first={{ view: <Media /> }} />)

/**
 * Shapes that fill their parent stand in boxes with a set size, since the box decides how large
 * they are drawn. The opened notice carries no duration, unlike the other three of the tile. The
 * arc sweeps 7π/6, which is 210 degrees and so a little more than half a circle.
 */
function Media() {
  return (
    <main className="relative h-full overflow-y-auto p-16">
      <SlantedBackgroundPainter />
      <VideoThumbnailTile
        videoUrl={`/static-content/${location.hash ? 'missing.json' : 'training.mp4'}`}
        thumbnail="/static-content/thumbnail.png"
        height={180}
        width="100%"
        playIconWidth={80}
        cornerRadius={16}
        onTap={() => void notices.push('opened')}
        onClose={tell('close')}
        onBack={tell('back')}
        onHidden={tell('hidden')}
      />
      <div data-testid="slide" className="my-16 h-120 overflow-hidden rounded-8">
        <PinchZoomView>
          <div className="medium-16 flex size-full items-center justify-center bg-amber">Truck</div>
        </PinchZoomView>
      </div>
      <div className="relative grid grid-cols-4 items-center gap-16">
        <div className="relative h-48 text-brand">
          <DashedBorderPainter />
        </div>
        <div className="w-20 text-danger">
          <TrianglePainter />
        </div>
        <span className={`h-10 w-20 bg-ink ${DownTriangleClipper}`} />
        <span className={`h-11 w-20 bg-ink ${UpTriangleClipper}`} />
        <div className="relative h-48 rounded-6 bg-brand">
          <ShineSweepPainter colour="#3385ff" />
        </div>
        <SliderDotThumb />
        <div className="h-64 bg-amber">
          <CutoutFrameClipper ratio={1.5}>
            <div className="size-full bg-black/40" />
          </CutoutFrameClipper>
        </div>
        <div className="size-48">
          <SemicircleArcPainter sweepAngle={(7 * Math.PI) / 6} />
        </div>
      </div>
      <div className="relative mx-auto h-93 w-118">
        <RipplePainter />
      </div>
    </main>
  )
}
