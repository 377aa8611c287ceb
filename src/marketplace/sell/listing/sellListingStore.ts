import type { CardSelection, FormViewType } from '../../../core/enums'
import { StateHolder } from '../../../toolkit/stateHolder'
import { failureText } from '../../../widgets/LoadView'
import { ToastService } from '../../../widgets/toastService'
import { PHOTO_SLOTS, type SellerListing, type VehicleInfo } from '../../api/sellerListings'
import { type PhotoUploadState, PhotoUploadStore } from '../media/photoUploadStore'
import { type TruckVideoState, TruckVideoUploadStore } from '../media/truckVideoUploadStore'
import { isUnfinished, ListingOrder } from './listingOrder'
import { filledSteps, formOf, type SellListingForm } from './sellListingForm'

type SellListingEvent =
  | { kind: 'ListingFieldChanged'; fields: Partial<SellListingForm> }
  /** The seller has finished a step, or changes it again. */
  | { kind: 'ListingStepChanged'; step: CardSelection; isDone: boolean }
  | { kind: 'ListingMediaChanged' }
  | { kind: 'SubmitListing' }

type Progress = {
  /** Those that the seller has finished, with a value that holds. */
  doneSteps: ReadonlySet<CardSelection>
  isUploading: boolean
  isSending: boolean
}

export type SellListingState = Progress & {
  kind: 'ListingIncomplete' | 'ListingReady' | 'ListingSubmitting' | 'ListingSaved'
  form: SellListingForm
}

const allSteps: CardSelection[] = [
  'kmSelected',
  'lengthSelected',
  'locationSelected',
  'priceSelected',
  'imagesSelected',
  'truckSpecsSelected',
]

/** Whether the truck can be offered as it is. */
export function readiness({ doneSteps, isUploading, isSending }: Progress) {
  if (isSending) return 'ListingSubmitting'
  const isReady = !isUploading && allSteps.every(step => doneSteps.has(step))
  return isReady ? 'ListingReady' : 'ListingIncomplete'
}

/**
 * A truck on its way to the buyers, with its photos and its video. It goes on uploading and saving when
 * the seller has left its form.
 */
export class SellListingStore extends StateHolder<SellListingEvent, SellListingState> {
  readonly vehicleNumber: string
  /** `asEdit`: buyers may have seen it, and it changes only when the seller sends it. */
  readonly mode: FormViewType
  readonly order: ListingOrder
  readonly photos: PhotoUploadStore
  readonly video: TruckVideoUploadStore

  constructor(known: VehicleInfo | SellerListing) {
    const listing = 'order_id' in known ? known : { order_id: null, order_status: null }
    const mode = isUnfinished(listing.order_status) ? 'asEntry' : 'asEdit'
    const form = formOf(known)
    const progress = {
      doneSteps: new Set(mode === 'asEdit' ? allSteps : filledSteps(form)),
      isUploading: false,
      isSending: false,
    }
    super({ ...progress, kind: readiness(progress), form })
    this.mode = mode
    this.vehicleNumber = form.truck.vehicle_no!
    this.order = new ListingOrder(form, listing)
    this.photos = new PhotoUploadStore(this.vehicleNumber, photosOf(known, mode))
    this.video = new TruckVideoUploadStore(this.vehicleNumber, videoOf(known))
    this.photos.subscribe(() => this.add({ kind: 'ListingMediaChanged' }))
    this.video.subscribe((next, previous) => {
      if (next.kind !== previous.kind) this.add({ kind: 'ListingMediaChanged' })
    })
  }

  get hasPhotos(): boolean {
    return this.photos.state.slots.some(Boolean)
  }

  get hasPhotosToUpload(): boolean {
    return this.photos.state.slots.some(photo => photo?.key === null)
  }

  /** Nothing would be lost if the seller never came back to it. */
  get isKept(): boolean {
    const hasAllMedia = !this.hasPhotosToUpload && this.video.state.kind !== 'VideoUploadFailed'
    return hasAllMedia && !this.order.hasChanges && !this.state.isUploading
  }

  protected async onEvent(event: SellListingEvent) {
    if (event.kind === 'ListingFieldChanged') this.#change(event.fields)
    else if (event.kind === 'ListingStepChanged') this.#mark(event.step, event.isDone)
    else if (event.kind === 'ListingMediaChanged') this.#takeMedia()
    else if (this.state.kind === 'ListingReady') await this.#send()
  }

  #change(fields: Partial<SellListingForm>) {
    const form = { ...this.state.form, ...fields }
    this.emit({ ...this.state, form })
    this.order.change(form)
  }

  #mark(step: CardSelection, isDone: boolean) {
    const doneSteps = new Set(this.state.doneSteps)
    if (isDone) doneSteps.add(step)
    else doneSteps.delete(step)
    this.#progress({ doneSteps })
  }

  #progress(change: Partial<Progress>) {
    const next = { ...this.state, ...change }
    this.emit({ ...next, kind: readiness(next) })
  }

  #takeMedia() {
    const photos = this.photos.state
    const video = this.video.state
    const imageKeys = photos.slots.flatMap(photo => photo?.key ?? [])
    const videoKeys = video.kind === 'VideoReady' && video.key ? [video.key] : []
    const { form } = this.state
    if (`${imageKeys} ${videoKeys}` !== `${form.imageKeys} ${form.videoKeys}`)
      this.#change({ imageKeys, videoKeys })
    if (photos.kind !== 'PhotoUploadIdle')
      this.#mark('imagesSelected', photos.kind === 'PhotoUploadDone')
    this.#progress({
      isUploading: photos.kind === 'PhotoUploadRunning' || video.kind === 'VideoUploading',
    })
  }

  async #send() {
    this.#progress({ isSending: true })
    try {
      await this.order.send()
      this.emit({ ...this.state, kind: 'ListingSaved' })
    } catch (error) {
      this.#progress({ isSending: false })
      ToastService.show(`The listing was not sent. ${failureText(error)}`)
    }
  }
}

function photosOf(known: VehicleInfo | SellerListing, mode: FormViewType): PhotoUploadState {
  if (!('photos' in known))
    return { kind: 'PhotoCountTooLow', slots: Array.from({ length: PHOTO_SLOTS }, () => null) }
  const slots = known.photos.map((picture, slot) =>
    picture ? { picture, key: known.photoKeys[slot]! } : null,
  )
  if (mode === 'asEdit') return { kind: 'PhotoUploadIdle', slots }
  return { kind: slots.some(Boolean) ? 'PhotoUploadDone' : 'PhotoCountTooLow', slots }
}

function videoOf(known: VehicleInfo | SellerListing): TruckVideoState {
  const video = 'video' in known ? known.video : null
  if (!video?.url) return { kind: 'VideoIdle' }
  return { kind: 'VideoReady', address: video.url, key: video.key || null }
}
