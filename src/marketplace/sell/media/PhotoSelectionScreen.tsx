import { lazy, Suspense, useState } from 'react'
import { usePage } from '../../../toolkit/navigator'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import type { PhotoSource } from './choosePhotoSource'
import { type CropArea, cropPhoto } from './cropPhoto'

const PhotoCropper = lazy(() => import('./PhotoCropper'))
const SCREEN = 'select_image'

export type PhotoSelectionArgs = {
  addresses: string[]
  source: PhotoSource
  vehicleNumber: string
}

/** The seller cuts out what buyers shall see, photo by photo. Gives the cut photos. */
export function PhotoSelectionScreen({ addresses, source, vehicleNumber }: PhotoSelectionArgs) {
  const page = usePage<Blob[]>()
  const [cropped, setCropped] = useState<Blob[]>([])
  const [index, setIndex] = useState(0)
  /** None until the photo is there. */
  const [area, setArea] = useState<CropArea | 'broken'>()
  const about = { vehicle_number: vehicleNumber }
  useOpened(() => {
    if (source === 'camera') MarketplaceTracker.trackView('screen_view', SCREEN, '', about)
  })

  const isLast = index === addresses.length - 1
  const confirm = async (area: CropArea | 'broken') => {
    setArea(undefined)
    const photo = area === 'broken' ? [] : [await cropPhoto(addresses[index]!, area)]
    const photos = [...cropped, ...photo]
    if (!isLast) {
      MarketplaceTracker.trackClick('next_btn', SCREEN, 'bottom_nav', about)
      setCropped(photos)
      setIndex(index + 1)
      return
    }
    MarketplaceTracker.trackClick('cross_btn', SCREEN, 'top_nav', {
      ...about,
      total_photos: addresses.length,
    })
    page.close(photos)
  }
  const leave = () => {
    MarketplaceTracker.trackClick('cross_btn', SCREEN, 'top_nav', about)
    page.close()
  }
  return (
    <PageFrame
      className="bg-ink"
      appBar={
        <AppBar title="फोटो चुनें" onBack={leave}>
          <p className="semiBold-18 px-12">{`${index + 1}/${addresses.length}`}</p>
        </AppBar>
      }
      footer={
        <div className="shrink-0 bg-white p-16">
          <MarketplacePrimaryButton
            label={isLast ? `${addresses.length} फोटो अपलोड करें` : 'आगे बढ़ें'}
            onTap={area && (() => void confirm(area))}
          />
        </div>
      }
    >
      <Suspense fallback={<LoadView />}>
        <PhotoCropper key={index} address={addresses[index]!} onArea={setArea} />
      </Suspense>
    </PageFrame>
  )
}
