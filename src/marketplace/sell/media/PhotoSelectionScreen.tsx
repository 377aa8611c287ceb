import { useState } from 'react'
import { RestError } from '../../../core/rest/apiResult'
import { usePage } from '../../../toolkit/navigator'
import { loads } from '../../../toolkit/requestHolder'
import { Provide, useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import { ToastService } from '../../../widgets/toastService'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import type { PhotoSource } from './choosePhotoSource'
import { type CropArea, cropPhoto } from './cropPhoto'
import type { PhotoCropperProps } from './PhotoCropper'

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
  const count = cropped.length + (area === 'broken' ? 0 : 1)
  const confirm = async (area: CropArea | 'broken') => {
    setArea(undefined)
    try {
      goOn(area === 'broken' ? cropped : [...cropped, await cropPhoto(addresses[index]!, area)])
    } catch {
      ToastService.show('फोटो नहीं काटी जा सकी। कृपया फिर से कोशिश करें।')
      setArea(area)
    }
  }
  const goOn = (photos: Blob[]) => {
    if (!isLast) {
      MarketplaceTracker.trackClick('next_btn', SCREEN, 'bottom_nav', about)
      setCropped(photos)
      setIndex(index + 1)
      return
    }
    MarketplaceTracker.trackClick('cross_btn', SCREEN, 'top_nav', {
      ...about,
      total_photos: photos.length,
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
            label={isLast && count > 0 ? `${count} फोटो अपलोड करें` : 'आगे बढ़ें'}
            onTap={area && (() => void confirm(area))}
          />
        </div>
      }
    >
      <Provide holders={[[CropperScript, () => new CropperScript()]]}>
        <LateCropper key={index} address={addresses[index]!} onArea={setArea} />
      </Provide>
    </PageFrame>
  )
}

class CropperScript extends loads('Cropper', async (_: void) => {
  try {
    return (await import('./PhotoCropper')).PhotoCropper
  } catch {
    throw new RestError('connection', 'The script did not come')
  }
}) {}

/** Only sellers with photos need its script. */
function LateCropper(props: PhotoCropperProps) {
  const script = useHolder(CropperScript)
  const state = useHolderState(script)
  const load = () => script.send()
  useOpened(load)
  if (state.kind === 'CropperFailed')
    return (
      <div className="h-full bg-white">
        <LoadView failure={state.error} onRetry={load} />
      </div>
    )
  if (state.kind !== 'CropperLoaded') return <LoadView />
  const PhotoCropper = state.data
  return <PhotoCropper {...props} />
}
