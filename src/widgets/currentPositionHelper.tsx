import { openSettings } from '../platform/links'
import { currentPosition, type LocationAnswer } from '../platform/location'
import type { LatLng } from '../platform/map/mapObjects'
import { hasPlugin } from '../platform/plugins'
import { hideSnackBar, showSnackBar } from './snackBar'

export const CurrentPositionHelper = {
  /** Where the phone is. Without an answer the owner learns why, unless he has `left` by then. */
  async currentPosition(left: AbortSignal): Promise<LatLng | null> {
    const answer = await currentPosition()
    if (answer.kind === 'found') return answer.position
    if (!left.aborted) LocationPermissionHelper.explain(answer.kind)
    return null
  },
}

const LocationPermissionHelper = {
  /** Tells what keeps the phone from giving its position, and leads to the settings that help. */
  explain(reason: Exclude<LocationAnswer['kind'], 'found'>): void {
    const { advice, settings } = reasons[reason]
    showSnackBar(
      <div className="flex items-center gap-16">
        <p className="grow">Unable to fetch location{advice}</p>
        {settings && hasPlugin('NativeSettings') && (
          <button
            type="button"
            className="medium-14 pointer-events-auto -my-14 min-h-48 shrink-0 text-[#7fb2ff]"
            onClick={() => {
              hideSnackBar()
              void openSettings(settings)
            }}
          >
            Settings
          </button>
        )}
      </div>,
    )
  },
}

type Reason = { advice: string; settings?: 'app' | 'location' }

const reasons: Record<Exclude<LocationAnswer['kind'], 'found'>, Reason> = {
  refused: { advice: '. Please allow it when your phone asks.' },
  'refused for good': { advice: ". Please allow it in your phone's settings.", settings: 'app' },
  'switched off': { advice: ". Please switch on your phone's location.", settings: 'location' },
  'no answer': { advice: '' },
}
