import { format, fromUnixTime } from 'date-fns'
import { useContext } from 'react'
import { InfoWindow } from '../../../platform/map/InfoWindow'
import { MapContext } from '../../../platform/map/mapContext'
import { useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import type { PlaybackPath } from '../../api/playbackPath'
import { BubblePointer } from '../../live/map/BubblePointer'
import { MapGeometry } from '../../mapGeometry'
import { PlaybackController, STEP_MS } from './playbackController'

export const PLAYED_TRUCK = 'playedTruck'

/** Takes the truck's marker along the path, and the map with it. Its window tells speed and time. */
export function PlayedTruck({
  path,
  hasWindow,
}: {
  path: PlaybackPath
  /** Not while it would cover another one. */
  hasWindow: boolean
}) {
  const map = useContext(MapContext)
  const playback = useHolder(PlaybackController)
  const { truckAt } = useHolderState(playback, (next, now) => next.truckAt !== now.truckAt)
  useHolderListener(playback, ({ truckAt, playing, speed }, previous) => {
    const at = path.positions[truckAt]
    if (!at || truckAt === previous.truckAt) return
    map.moveMarker(PLAYED_TRUCK, at, headingAt(path, truckAt))
    if (playing) map.keepUpWith(at, STEP_MS / speed)
    else map.animateCamera({ target: at })
  })
  const time = path.times[truckAt]
  if (time === undefined || !hasWindow) return null
  return (
    <InfoWindow at={PLAYED_TRUCK} gap={34}>
      <div className="flex w-200 flex-col items-center text-white">
        <div className="regular-12 w-full rounded-4 bg-black/65 p-8 text-center tabular-nums">
          <p>{path.speeds[truckAt]}km/h</p>
          <p>{format(fromUnixTime(time), 'dd MMM yyyy, hh:mm a')}</p>
        </div>
        <BubblePointer className="bg-black/65" />
      </div>
    </InfoWindow>
  )
}

/** Degrees from north; none where the truck stands, and keeps its heading. */
export function headingAt({ positions }: PlaybackPath, point: number): number | undefined {
  const [from, to] = [positions[point], positions[point + 1]]
  if (!from || !to || (from.lat === to.lat && from.lng === to.lng)) return undefined
  return (MapGeometry.bearingBetween(to, from, 0) + 180) % 360
}
