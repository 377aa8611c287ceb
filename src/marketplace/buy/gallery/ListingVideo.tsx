import { useState } from 'react'
import { InlineVideo } from '../../../widgets/InlineVideo'
import { Spinner } from '../../../widgets/Spinner'
import { VideoUnavailableNotice } from '../../widgets/VideoUnavailableNotice'

type ListingVideoProps = {
  address: string
  poster: string
  playing: boolean
  /** Hears how many seconds have played. */
  onWatched: (seconds: number) => void
}

export function ListingVideo({ address, poster, playing, onWatched }: ListingVideoProps) {
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading')
  if (state === 'failed') return <VideoUnavailableNotice />
  return (
    <div className="relative size-full bg-black">
      <InlineVideo
        src={address}
        poster={poster}
        playing={playing}
        loop
        controls
        onTimeUpdate={({ currentTarget }) => onWatched(currentTarget.currentTime)}
        onLoadedMetadata={() => setState('ready')}
        onError={() => setState('failed')}
      />
      {state === 'loading' && (
        <div className="pointer-events-none absolute inset-0 flex items-center justify-center">
          <Spinner className="size-36 text-white" />
        </div>
      )}
    </div>
  )
}
