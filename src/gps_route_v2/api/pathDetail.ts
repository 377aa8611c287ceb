/*
 * Describes the path a truck followed in a time span, as one encoded string.
 */
import * as z from 'zod/mini'
import { text, whole } from '../../core/rest/kinds'

export const PathDetail = z.object({
  fromTime: whole,
  toTime: whole,
  /** See `decodePlaybackPath`. */
  followedPolyLine: text,
})
export type PathDetail = z.infer<typeof PathDetail>
