import { useLayoutEffect, useRef, useState } from 'react'
import Cropper, { type MediaSize } from 'react-easy-crop'
import { BrokenPicture } from '../../../widgets/RemoteImage'
import { type CropArea, PHOTO_RATIO } from './cropPhoto'

export type PhotoCropperProps = {
  address: string
  /** Hears what lies in the frame whenever the seller has moved the photo. */
  onArea: (area: CropArea | 'broken') => void
}

/** The seller moves and zooms a photo behind a frame that it always fills. */
export function PhotoCropper({ address, onArea }: PhotoCropperProps) {
  const view = useRef<HTMLDivElement>(null)
  const [frame, setFrame] = useState<{ width: number; height: number }>()
  const [place, setPlace] = useState({ x: 0, y: 0 })
  const [zoom, setZoom] = useState(1)
  const [leastZoom, setLeastZoom] = useState(1)
  const [isBroken, setIsBroken] = useState(false)
  useLayoutEffect(() => {
    const { clientWidth, clientHeight } = view.current!
    const width = Math.min(clientWidth, clientHeight * PHOTO_RATIO)
    setFrame({ width, height: width / PHOTO_RATIO })
  }, [])
  const fitImage = ({ width, height }: MediaSize) => {
    const filling = Math.max(frame!.width / width, frame!.height / height)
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
      {frame && !isBroken && (
        <Cropper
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
