import { ImageOff } from 'lucide-react'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { Spinner } from '../../../widgets/Spinner'

export const ListingPhoto = ({ address }: { address: string }) => (
  <RemoteImage
    address={address}
    alt="Truck"
    fit="contain"
    className="size-full"
    placeholder={<Spinner />}
    error={<ImageOff className="text-muted" />}
  />
)
