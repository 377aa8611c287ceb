import { CircleAlert, ImagePlus } from 'lucide-react'
import { choosePhotos, takePhoto } from '../../../platform/camera'
import { useNavigator, useOnTop } from '../../../toolkit/navigator'
import { useHolderListener, useHolderState } from '../../../toolkit/scope'
import thunder from '../../assets/images/ic_thunder.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { ButtonSpinner } from '../../widgets/ButtonSpinner'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import type { StepCardProps } from '../form/StepNextButton'
import type { SellListingStore } from '../listing/sellListingStore'
import { choosePhotoSource } from './choosePhotoSource'
import { MediaUploadTile } from './MediaUploadTile'
import { PhotoTile } from './PhotoTile'
import { pickMedia } from './pickMedia'

const CAMERA_QUALITY = 40
const GALLERY_QUALITY = 50

/** Up to five photos of the truck. */
export function TruckPhotoUpload({ listing, isOpen, onNext }: StepCardProps) {
  const { photos } = listing
  const { kind, slots } = useHolderState(photos)
  const addPhotos = useAddPhotos(listing)
  const isOnTop = useOnTop() // or the seller is busy with another photo
  useHolderListener(photos, ({ kind }) => {
    if (kind === 'PhotoUploadDone' && isOpen && isOnTop) onNext()
  })
  const count = slots.filter(Boolean).length
  const remove = (slot: number) => photos.add({ kind: 'PhotoRemoved', slot })
  const goOn = () => {
    MarketplaceTracker.trackClick('continue_without_btn', SCREEN, 'add_image')
    MarketplaceTracker.trackClick('continue_btn', SCREEN, 'vehicle_info_card', {
      characteristic_name: 'truck_images',
    })
    photos.add({ kind: 'PhotoUploadRequested' })
  }
  return (
    <div className="flex flex-col gap-12">
      <p className="regular-12 flex items-center gap-8 rounded-8 bg-success-soft px-12 py-8 text-success">
        <img src={thunder} alt="" className="size-16" />
        <span>
          <b className="font-semibold">90% खरीददार</b> ट्रक की फोटो और वीडियो देख कर ट्रक खरीदते है।
        </span>
      </p>
      <div className="no-scrollbar -mx-16 flex gap-12 overflow-x-auto px-16 pt-12 pb-1">
        {count < slots.length && (
          <MediaUploadTile
            label="फोटो अपलोड करें"
            icon={<ImagePlus size={28} />}
            isSmall={count > 0}
            onTap={() => void listing.whilePicking(addPhotos)}
          />
        )}
        {slots.map(
          (photo, slot) =>
            photo && (
              <PhotoTile
                key={String(slot)}
                photo={photo}
                name={`Photo ${slot + 1}`}
                isMissing={kind === 'PhotoUploadError' && !photo.key}
                onRemove={kind === 'PhotoUploadRunning' ? undefined : () => remove(slot)}
              />
            ),
        )}
      </div>
      {kind === 'PhotoUploadError' && (
        <p role="alert" className="medium-14 flex items-center gap-8 text-danger">
          <CircleAlert size={20} className="shrink-0" />
          फोटो अपलोड नहीं हुई, कृपया फिर से प्रयास करें
        </p>
      )}
      {kind === 'PhotoUploadRunning' && <ButtonSpinner />}
      {kind === 'PhotoCountTooLow' && <MarketplacePrimaryButton label="आगे बढ़ें" />}
      {(kind === 'PhotoCountOk' || kind === 'PhotoUploadDone') && (
        <MarketplacePrimaryButton label="आगे बढ़ें" onTap={goOn} />
      )}
      {kind === 'PhotoUploadError' && (
        <MarketplacePrimaryButton label="दोबारा प्रयास करें" onTap={goOn} />
      )}
    </div>
  )
}

const SCREEN = 'vehicle_details_fetching'
const POPUP = 'upload_image_pop_up'

/** From the seller's tap to the cropped photos. Whatever he leaves on the way changes nothing. */
function useAddPhotos({ photos, vehicleNumber }: SellListingStore) {
  const navigator = useNavigator()
  const { open } = useMarketplaceRoutes()
  const about = { vehicle_number: vehicleNumber }
  return async () => {
    MarketplaceTracker.trackView(POPUP, SCREEN, POPUP, about)
    const source = await choosePhotoSource(navigator)
    if (!source) return
    MarketplaceTracker.trackClick(`${source}_btn`, SCREEN, POPUP, about)
    MarketplaceTracker.trackClick('upload_image', SCREEN, 'vehicle_info_card', { type: '' })
    const free = photos.state.slots.filter(photo => !photo).length
    const picked = await pickMedia(navigator, () =>
      source === 'camera' ? takePhoto(CAMERA_QUALITY) : choosePhotos(free, GALLERY_QUALITY),
    )
    if (picked.length === 0) return
    const pictures = await open<'select_photos', Blob[]>('select_photos', {
      addresses: picked.slice(0, free).map(({ address }) => address),
      source,
      vehicleNumber,
    }).result
    if (pictures?.length) photos.add({ kind: 'PhotosAdded', pictures })
  }
}
