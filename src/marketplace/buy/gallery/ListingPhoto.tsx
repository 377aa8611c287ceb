import { ImageOff } from 'lucide-react'
import { ProgressRing } from '../../../widgets/ProgressRing'
import { RemoteImage } from '../../../widgets/RemoteImage'

export const ListingPhoto = ({ address }: { address: string }) => (
  <RemoteImage
    address={address}
    alt="Truck"
    fit="contain"
    className="size-full"
    placeholder={share => <ProgressRing share={share} />}
    error={<ImageOff className="text-muted" />}
  />
)
