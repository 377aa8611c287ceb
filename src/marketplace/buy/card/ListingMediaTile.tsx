/*
 * Draws one picture of a listing, filling whatever frame holds it. For a video the picture is the
 * thumbnail, darkened under a play sign; nothing plays here.
 */
import { ImageOff } from 'lucide-react'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { Spinner } from '../../../widgets/Spinner'
import playIcon from '../../assets/images/ic_play_circle_filled.svg'
import type { CarousalMediaItem } from './listingMedia'

/** A photo of a truck, or the first picture of its video. */
export function ListingMediaTile({ kind, picture }: CarousalMediaItem) {
  // Only a video gets a spinner while its picture loads. A photo passes false as its placeholder,
  // which React draws as nothing.
  const isVideo = kind === 'video'
  return (
    <span className="relative block size-full overflow-hidden bg-page">
      <RemoteImage
        address={picture}
        alt=""
        fit="cover"
        className="size-full"
        placeholder={isVideo && <Spinner />}
        error={<ImageOff className="text-muted" />}
      />
      {isVideo && (
        <span className="absolute inset-0 flex items-center justify-center bg-black/50">
          <img src={playIcon} alt="" className="size-40" />
        </span>
      )}
    </span>
  )
}
