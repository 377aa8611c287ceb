import type { CarousalMediaType } from '../../../core/enums'
import type { ListingCard } from '../../api/listings'

/** A photo or the video of a listing. The picture of a video is its thumbnail. */
export type CarousalMediaItem = { kind: CarousalMediaType; url: string; picture: string }

/** The video first, if it can be played and shown. */
export function mediaOf({ photos, video }: ListingCard): CarousalMediaItem[] {
  const images = photos.map((url): CarousalMediaItem => ({ kind: 'image', url, picture: url }))
  if (!video?.thumbnail || !video.stream_url) return images
  return [{ kind: 'video', url: video.stream_url, picture: video.thumbnail }, ...images]
}
