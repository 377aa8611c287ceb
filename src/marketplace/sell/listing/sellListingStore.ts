import type { CardSelection, FormViewType } from '../../../core/enums'
import { soon } from '../../../core/rest/changes'
import type { Owner } from '../../../core/rest/restClient'
import { StateHolder } from '../../../toolkit/stateHolder'
import { PHOTO_SLOTS, type SellerListing, type VehicleInfo } from '../../api/sellerListings'
import { type PhotoUploadState, PhotoUploadStore } from '../media/photoUploadStore'
import { type TruckVideoState, TruckVideoUploadStore } from '../media/truckVideoUploadStore'
import { isUnfinished, ListingOrder } from './listingOrder'
import { filledSteps, formOf, type SellListingForm } from './sellListingForm'

type SellListingEvent =
  | { kind: 'ListingFieldChanged'; fields: Partial<SellListingForm> }
  /** The seller has finished a step, or its value does not hold any more. */
  | { kind: 'ListingStepChanged'; step: CardSelection; isDone: boolean }
  /** He changes the value of a step, which counts once he goes on. */
  | { kind: 'ListingStepDrafted'; step: CardSelection; draft: string }
  | { kind: 'ListingMediaChanged' }
  /** He has gone from the form, whichever way. */
  | { kind: 'ListingLeft' }
  /** The phone is online again. */
  | { kind: 'ConnectionReturned' }
  | { kind: 'SaveIncompleteListing' }
  | { kind: 'SubmitListing' }

type Progress = {
  /** Those that the seller has finished, with a value that holds. */
  doneSteps: ReadonlySet<CardSelection>
  /** What he typed or chose in a step without going on. */
  drafts: Partial<Record<CardSelection, string>>
  isUploading: boolean
  /** Or about to. */
  isSaving: boolean
  /** However long that takes. */
  isSending: boolean
  /** The seller waits until it is sent, or has become slow. */
  isAwaited: boolean
}

export type SellListingState = Progress & {
  kind: 'ListingIncomplete' | 'ListingReady' | 'ListingSubmitting' | 'ListingSaved'
  form: SellListingForm
}

/** The seller rests before his changes go out. */
const REST_MS = 1000

const allSteps: CardSelection[] = [
  'kmSelected',
  'lengthSelected',
  'locationSelected',
  'priceSelected',
  'imagesSelected',
  'truckSpecsSelected',
]

/** Whether the truck can be offered as it is. */
export function readiness({ doneSteps, isUploading, isSending, isAwaited }: Progress) {
  if (isAwaited) return 'ListingSubmitting'
  const isReady = !isUploading && !isSending && allSteps.every(step => doneSteps.has(step))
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
  /** Those that the seller has finished once. They stay in sight while he changes them. */
  readonly passedSteps: Set<CardSelection>
  #rest?: ReturnType<typeof setTimeout>
  #picks = new Set<Promise<void>>()

  constructor(known: VehicleInfo | SellerListing, owner: Owner) {
    const listing = 'order_id' in known ? known : { order_id: null, order_status: null }
    const mode = isUnfinished(listing.order_status) ? 'asEntry' : 'asEdit'
    const form = formOf(known)
    const progress = {
      doneSteps: new Set(mode === 'asEdit' ? allSteps : filledSteps(form)),
      drafts: {},
      isUploading: false,
      isSaving: false,
      isSending: false,
      isAwaited: false,
    }
    super({ ...progress, kind: readiness(progress), form })
    this.mode = mode
    this.passedSteps = new Set(progress.doneSteps)
    this.vehicleNumber = form.truck.vehicle_no!
    this.order = new ListingOrder(form, listing, owner)
    this.photos = new PhotoUploadStore(this.vehicleNumber, owner, photosOf(known, mode))
    this.video = new TruckVideoUploadStore(this.vehicleNumber, owner, videoOf(known))
    this.photos.subscribe(() => this.add({ kind: 'ListingMediaChanged' }))
    this.video.subscribe((next, previous) => {
      if (next.kind === previous.kind) return
      // One that is stored may have no address yet: its key stays until another one takes its place.
      if (next.kind === 'VideoReady' || previous.kind === 'VideoReady')
        this.add({ kind: 'ListingFieldChanged', fields: { videoKeys: keysOf(next) } })
      this.add({ kind: 'ListingMediaChanged' })
    })
  }

  get hasPhotos(): boolean {
    return this.photos.state.slots.some(Boolean)
  }

  get #hasPhotosToUpload(): boolean {
    return this.photos.state.slots.some(photo => photo?.key === null)
  }

  /** It was sent, dropped or deleted. */
  get isOver(): boolean {
    return this.closed.aborted
  }

  /** Nothing would be lost if the seller never came back to it. */
  get isSaved(): boolean {
    if (this.isOver) return true
    const { drafts, isUploading, isSending } = this.state
    const isOnItsWay = isUploading || isSending
    const lacksChanges = this.order.hasChanges || this.order.isUnsent
    const lacksMedia = this.#hasPhotosToUpload || this.video.state.kind === 'VideoUploadFailed'
    return !isOnItsWay && !lacksChanges && !lacksMedia && !Object.values(drafts).some(Boolean)
  }

  /** Runs while the seller picks a photo or a video. The form is still there when he has it. */
  async whilePicking(pick: () => Promise<void>): Promise<void> {
    const picked = pick()
    this.#picks.add(picked)
    await picked.finally(() => this.#picks.delete(picked))
  }

  protected async onEvent(event: SellListingEvent) {
    if (event.kind === 'ListingFieldChanged') this.#change(event.fields)
    else if (event.kind === 'ListingStepChanged') this.#mark(event.step, event.isDone)
    else if (event.kind === 'ListingStepDrafted') this.#mark(event.step, false, event.draft)
    else if (event.kind === 'ListingMediaChanged') this.#takeMedia()
    else if (event.kind === 'ListingLeft') await this.#followSeller()
    else if (event.kind === 'ConnectionReturned') await this.#tryAgain()
    else if (event.kind === 'SaveIncompleteListing') await this.#save()
    else if (this.state.kind === 'ListingReady') await this.#send()
  }

  #change(fields: Partial<SellListingForm>) {
    this.order.form = { ...this.state.form, ...fields }
    this.emit({ ...this.state, form: this.order.form, isSaving: this.order.isUnfinished })
    clearTimeout(this.#rest)
    this.#rest = setTimeout(() => this.add({ kind: 'SaveIncompleteListing' }), REST_MS)
  }

  #mark(step: CardSelection, isDone: boolean, draft?: string) {
    const doneSteps = new Set(this.state.doneSteps)
    if (isDone) {
      doneSteps.add(step)
      this.passedSteps.add(step)
    } else doneSteps.delete(step)
    this.#progress({ doneSteps, drafts: { ...this.state.drafts, [step]: draft } })
  }

  #progress(change: Partial<Progress>) {
    const next = { ...this.state, ...change }
    this.emit({ ...next, kind: readiness(next) })
  }

  #takeMedia() {
    const photos = this.photos.state
    const imageKeys = photos.slots.flatMap(photo => photo?.key ?? [])
    if (String(imageKeys) !== String(this.state.form.imageKeys)) this.#change({ imageKeys })
    if (photos.kind !== 'PhotoUploadIdle')
      this.#mark('imagesSelected', photos.kind === 'PhotoUploadDone')
    const isUploading =
      photos.kind === 'PhotoUploadRunning' || this.video.state.kind === 'VideoUploading'
    this.#progress({ isUploading })
  }

  async #save() {
    clearTimeout(this.#rest)
    const isLatest = this.newRequest()
    this.#progress({ isSaving: this.order.isUnfinished && this.order.hasChanges })
    await this.order.save()
    if (isLatest()) this.#progress({ isSaving: false })
  }

  /** Photos that he had picked for an unfinished listing still go out. */
  async #followSeller() {
    if (this.order.isUnfinished && this.#hasPhotosToUpload)
      this.photos.add({ kind: 'PhotoUploadRequested' })
    await this.#save()
  }

  async #tryAgain() {
    const video = this.video.state
    if (this.photos.state.kind === 'PhotoUploadError')
      this.photos.add({ kind: 'PhotoUploadRequested' })
    if (video.kind === 'VideoUploadFailed') this.video.add(video.chosen)
    await this.#save()
  }

  async #send() {
    this.#picks.clear() // some phones never tell that he went back
    const sending = this.order.send()
    this.#progress({ isSending: true, isAwaited: true })
    soon(sending).catch(() => this.#progress({ isAwaited: false })) // the seller need not wait
    const isSent = await sending.then(
      () => true,
      () => false,
    )
    const next = { ...this.state, isSending: false, isAwaited: false }
    const isAsSent = !this.order.hasChanges && readiness(next) === 'ListingReady'
    if (!isSent || !isAsSent || this.#picks.size > 0) return this.#progress(next)
    this.emit({ ...next, kind: 'ListingSaved' })
    this.close()
  }

  /** Nothing of it goes out any more. */
  override close() {
    this.order.close()
    this.photos.close()
    this.video.close()
    super.close()
  }
}

function photosOf(known: VehicleInfo | SellerListing, mode: FormViewType): PhotoUploadState {
  if (!('photos' in known))
    return { kind: 'PhotoCountTooLow', slots: Array.from({ length: PHOTO_SLOTS }, () => null) }
  const slots = known.photoKeys.map((key, slot) =>
    key === null ? null : { picture: known.photos[slot]!, key },
  )
  if (mode === 'asEdit') return { kind: 'PhotoUploadIdle', slots }
  return { kind: slots.some(Boolean) ? 'PhotoUploadDone' : 'PhotoCountTooLow', slots }
}

function videoOf(known: VehicleInfo | SellerListing): TruckVideoState {
  const video = 'video' in known ? known.video : null
  if (!video?.url) return { kind: 'VideoIdle' }
  return { kind: 'VideoReady', address: video.url, key: video.key || null }
}

const keysOf = (video: TruckVideoState) =>
  video.kind === 'VideoReady' && video.key ? [video.key] : []
