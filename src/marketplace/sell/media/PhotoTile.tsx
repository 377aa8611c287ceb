import { useEffect, useState } from 'react'
import { AppButton } from '../../../widgets/AppButton'
import { BrokenPicture, RemoteImage } from '../../../widgets/RemoteImage'
import cross from '../../assets/images/ic_cross_white_circle.svg'
import type { TruckPhoto } from './photoUploadStore'

type PhotoTileProps = {
  photo: TruckPhoto
  name: string
  /** It could not be uploaded. */
  isMissing: boolean
  onRemove?: () => void
}

export const PhotoTile = ({ photo: { picture }, name, isMissing, onRemove }: PhotoTileProps) => (
  <div className="relative shrink-0">
    <div
      className={`size-84 overflow-hidden rounded-12 bg-line ${isMissing ? 'outline-2 outline-danger' : ''}`}
    >
      {typeof picture === 'string' ? (
        <RemoteImage
          address={picture}
          alt={name}
          width={84}
          height={84}
          fit="cover"
          error={<BrokenPicture />}
        />
      ) : (
        <PickedPicture picture={picture} alt={name} />
      )}
    </div>
    {onRemove && <RemoveButton label={`Remove ${name}`} onTap={onRemove} />}
  </div>
)

/** On the corner of a photo or a video. */
export const RemoveButton = ({ label, onTap }: { label: string; onTap: () => void }) => (
  <div className="absolute -top-10 -right-10">
    <AppButton.smallIcon label={label} onTap={onTap}>
      <img src={cross} alt="" className="size-28" />
    </AppButton.smallIcon>
  </div>
)

function PickedPicture({ picture, alt }: { picture: Blob; alt: string }) {
  const [address, setAddress] = useState<string>()
  useEffect(() => {
    const address = URL.createObjectURL(picture)
    setAddress(address)
    return () => URL.revokeObjectURL(address)
  }, [picture])
  return address && <img src={address} alt={alt} className="size-full object-cover" />
}
