import { X } from 'lucide-react'
import { gpsContent } from '../core/staticContent'
import { AppButton } from '../widgets/AppButton'
import { RemoteImage } from '../widgets/RemoteImage'

/** Leads back to the host. Its cross is there although the picture may not come. */
export function CloseButton({ picture, onTap }: { picture: string; onTap: () => void }) {
  const cross = <X className="size-24 text-ink" />
  return (
    <AppButton.smallIcon label="Close" onTap={onTap} className="size-32 rounded-full bg-white/60">
      <RemoteImage
        address={gpsContent(`img/${picture}.png`)}
        alt=""
        width={32}
        height={32}
        placeholder={cross}
        error={cross}
      />
    </AppButton.smallIcon>
  )
}
