/*
 * Draws a button with a picture, a dark veil and a play icon, and opens the full screen video page
 * when tapped. Props that the tile does not take for itself are gathered in `video` and passed on
 * to that page.
 */
import { useNavigator } from '../toolkit/navigator'
import { FullScreenVideoPage, type FullScreenVideoPageProps } from './FullScreenVideoPage'
import { PlayIconBadge } from './PlayIconBadge'
import { RemoteImage } from './RemoteImage'

type VideoThumbnailTileProps = FullScreenVideoPageProps & {
  /** Address of a picture; the tile is black without one. */
  thumbnail: string
  /**
   * A bare number means pixels; a string can be a CSS length such as `100%`.
   */
  height: number | string
  width: number | string
  playIconWidth: number
  cornerRadius: number
  onTap: () => void
}

/** Offers a video, which opens on a page of its own. */
export function VideoThumbnailTile({
  thumbnail,
  height,
  width,
  playIconWidth,
  cornerRadius,
  onTap,
  ...video
}: VideoThumbnailTileProps) {
  const navigator = useNavigator()
  return (
    <button
      type="button"
      aria-label="Play video"
      className="relative block max-w-full overflow-hidden bg-black"
      style={{ height, width, borderRadius: cornerRadius }}
      onClick={() => {
        // Nothing waits for the page here, so `onTap` hears of the tap, not of the video's end.
        navigator.push({ view: <FullScreenVideoPage {...video} /> })
        onTap()
      }}
    >
      {thumbnail && (
        <RemoteImage address={thumbnail} alt="" fit="fill" className="absolute inset-0" />
      )}
      <span className="absolute inset-0 flex items-center justify-center bg-black/50">
        <PlayIconBadge width={playIconWidth} />
      </span>
    </button>
  )
}
