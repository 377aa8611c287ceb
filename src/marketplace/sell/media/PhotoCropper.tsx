import { useState } from 'react'
import Cropper, { type MediaSize } from 'react-easy-crop'
import { BrokenPicture } from '../../../widgets/RemoteImage'
import { useSize } from '../../../widgets/useSize'
import { type CropArea, PHOTO_RATIO } from './cropPhoto'

export type PhotoCropperProps = {
  address: string
  /** Hears what lies in the frame whenever the seller has moved the photo. */
  onArea: (area: CropArea | 'broken') => void
}

/** The seller moves and zooms a photo behind a frame that it always fills. */
export function PhotoCropper({ address, onArea }: PhotoCropperProps) {
  const [view, space] = useSize()
  const width = Math.min(space.width, space.height * PHOTO_RATIO)
  const frame = { width, height: width / PHOTO_RATIO }
  const [place, setPlace] = useState({ x: 0, y: 0 })
  const [zoom, setZoom] = useState(1)
  const [leastZoom, setLeastZoom] = useState(1)
  const [isBroken, setIsBroken] = useState(false)
  const fitImage = ({ width, height }: MediaSize) => {
    const filling = Math.max(frame.width / width, frame.height / height)
    setPlace({ x: 0, y: 0 })
    setLeastZoom(filling)
    setZoom(filling)
  }
  return (
    <div ref={view} className="relative h-full">
      {isBroken && (
        <div className="medium-16 flex h-full flex-col items-center justify-center gap-16 p-24 text-center text-white">
          <BrokenPicture />
          यह फोटो आपके फ़ोन पर नहीं खुल रही
        </div>
      )}
      {width > 0 && !isBroken && (
        <Cropper
          key={width} // the phone may be turned
          image={address}
          crop={place}
          zoom={zoom}
          minZoom={leastZoom}
          maxZoom={leastZoom * 4}
          cropSize={frame}
          onCropChange={setPlace}
          onZoomChange={setZoom}
          onMediaLoaded={fitImage}
          onCropComplete={(_, area) => onArea(area)}
          mediaProps={{
            onError() {
              setIsBroken(true)
              onArea('broken')
            },
          }}
        />
      )}
    </div>
  )
}
