import { type Ref, useState } from 'react'
import { InlineVideo } from '../../../widgets/InlineVideo'
import { Spinner } from '../../../widgets/Spinner'
import { VideoUnavailableNotice } from '../../widgets/VideoUnavailableNotice'

type ListingVideoProps = {
  ref: Ref<HTMLVideoElement>
  address: string
  poster: string
  playing: boolean
}

export function ListingVideo({ ref, address, poster, playing }: ListingVideoProps) {
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading')
  if (state === 'failed') return <VideoUnavailableNotice />
  return (
    <div className="relative size-full bg-black">
      <InlineVideo
        ref={ref}
        src={address}
        poster={poster}
        playing={playing}
        loop
        controls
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
