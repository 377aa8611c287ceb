import { inSteps } from '../../toolkit/inSteps'
import type { PathDetail } from '../api/pathDetail'
import { type PlaybackPath, playbackPathInSteps } from '../api/playbackPath'

/** The way that the service tells. One that is broken has no points; nothing comes after `end`. */
export async function decodedWay(
  detail: PathDetail | null,
  end?: AbortSignal,
): Promise<PlaybackPath | undefined> {
  try {
    return await inSteps(playbackPathInSteps(detail?.followedPolyLine ?? ''), end)
  } catch (error) {
    reportError(error)
    return { positions: [], times: [], speeds: [] }
  }
}
