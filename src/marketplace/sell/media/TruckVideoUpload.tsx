import { CirclePlay, RotateCw } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { chooseVideo } from '../../../platform/camera'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { ProgressRing } from '../../../widgets/ProgressRing'
import videoUpload from '../../assets/images/ic_video_upload.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { VideoUnavailableNotice } from '../../widgets/VideoUnavailableNotice'
import type { SellListingStore } from '../listing/sellListingStore'
import { VideoMediaConfigStore } from '../videoMediaConfigStore'
import { MediaUploadTile } from './MediaUploadTile'
import { RemoveButton } from './PhotoTile'
import { pickMedia } from './pickMedia'

/** A video of the truck, which goes out as soon as it is chosen. */
export function TruckVideoUpload({ listing }: { listing: SellListingStore }) {
  const navigator = useNavigator()
  const config = useHolder(VideoMediaConfigStore)
  const { video, vehicleNumber } = listing
  const state = useHolderState(video)
  const remove = () => video.add({ kind: 'VideoCleared' })
  const choose = async () => {
    MarketplaceTracker.trackClick(
      'upload_video_cta',
      'vehicle_details_fetching',
      'vehicle_info_card',
      {
        vehicle_number: vehicleNumber,
      },
    )
    const [file] = await pickMedia(navigator, chooseVideo)
    if (file) video.add({ kind: 'VideoChosen', video: file, config: config.state })
  }
  return (
    <div className="flex flex-col gap-8">
      <h3 className="medium-18">कृपया ट्रक की वीडियो अपलोड करें</h3>
      {'address' in state ? (
        <VideoPreview
          key={state.address}
          address={state.address}
          hasError={state.kind === 'VideoUploadFailed'}
          onRemove={remove}
        >
          {state.kind === 'VideoUploading' ? (
            <UploadProgressIndicator share={state.share} />
          ) : state.kind === 'VideoUploadFailed' ? (
            <RetryUploadPill onTap={() => video.add(state.chosen)} />
          ) : null}
        </VideoPreview>
      ) : (
        <MediaUploadTile
          label="वीडियो अपलोड करें"
          icon={<img src={videoUpload} alt="" className="size-24" />}
          className={state.kind === 'VideoRejected' ? 'text-alert' : undefined}
          onTap={() => void listing.whilePicking(choose)}
        />
      )}
      {state.kind === 'VideoRejected' && <VideoErrorText text={state.reason} />}
      {state.kind === 'VideoUploadFailed' && (
        <VideoErrorText text="वीडियो अपलोड नहीं हुआ हैं कृपया फिर से प्रयास करें" />
      )}
    </div>
  )
}

const VideoErrorText = ({ text }: { text: string }) => (
  <p
    role="alert"
    ref={message => message?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })}
    className="regular-12 scroll-mb-24 text-alert"
  >
    {text}
  </p>
)

type VideoPreviewProps = {
  address: string
  hasError: boolean
  onRemove: () => void
  /** Lies over the picture, which is darker then. */
  children: ReactNode | null
}

/** The first picture of a video, with its length. */
function VideoPreview({ address, hasError, onRemove, children }: VideoPreviewProps) {
  const [seconds, setSeconds] = useState<number>()
  const [isBroken, setIsBroken] = useState(false)
  return (
    <div className="relative mt-4">
      <div
        className={`relative h-108 overflow-hidden rounded-12 bg-ink ${hasError ? 'outline outline-alert' : ''}`}
      >
        <video
          // some phones draw nothing before the first moment
          src={`${address}#t=0.1`}
          preload="metadata"
          muted
          playsInline
          aria-label="Video of the truck"
          className="size-full object-cover"
          onLoadedMetadata={({ currentTarget }) => setSeconds(currentTarget.duration)}
          onError={() => setIsBroken(true)}
        />
        {isBroken && (
          <div className="absolute inset-0 bg-line">
            <VideoUnavailableNotice />
          </div>
        )}
        <div
          className={`absolute inset-0 flex items-center justify-center ${children ? 'bg-black/50' : ''}`}
        >
          {children}
        </div>
        {seconds !== undefined && !children && (
          <p className="regular-12 absolute bottom-10 left-10 flex items-center gap-4 rounded-12 bg-black/50 px-8 py-2 text-white">
            <CirclePlay size={12} />
            {videoDurationText(seconds)}
          </p>
        )}
      </div>
      <RemoveButton label="Remove the video" onTap={onRemove} />
    </div>
  )
}

const UploadProgressIndicator = ({ share }: { share: number }) => (
  <div className="relative flex size-48 items-center justify-center rounded-full bg-black/50">
    <ProgressRing share={share} className="absolute inset-6 size-36 text-white" />
    <span className="regular-10 text-white">{Math.round(share * 100)}%</span>
  </div>
)

const RetryUploadPill = ({ onTap }: { onTap: () => void }) => (
  <AppButton
    className="medium-14 min-h-48 gap-4 rounded-full bg-black/50 px-16"
    leading={<RotateCw size={24} />}
    label="दोबारा प्रयास करें"
    onTap={onTap}
  />
)

/** Minutes and seconds: 01:05. */
const videoDurationText = (seconds: number) =>
  [seconds / 60, seconds % 60].map(part => String(Math.floor(part)).padStart(2, '0')).join(':')
