import { RestError } from '../../../core/rest/apiResult'
import type { Owner } from '../../../core/rest/restClient'
import { StateHolder } from '../../../toolkit/stateHolder'
import { uploadTruckPhoto } from './uploadTruckPhoto'

export type TruckPhoto = {
  /** The picture itself, or the address of one that the service has. */
  picture: Blob | string
  /** The service keeps it under this key. */
  key: string | null
}

export type PhotoUploadState = {
  kind: /** A listing is edited, and its photos are as they were. */
    | 'PhotoUploadIdle'
    | 'PhotoCountTooLow'
    /** There are photos to upload, or some have been taken away. */
    | 'PhotoCountOk'
    | 'PhotoUploadRunning'
    | 'PhotoUploadError'
    | 'PhotoUploadDone'
  slots: readonly (TruckPhoto | null)[]
}

type PhotoUploadEvent =
  | { kind: 'PhotosAdded'; pictures: Blob[] }
  | { kind: 'PhotoRemoved'; slot: number }
  | { kind: 'PhotoUploadRequested' }

/** The photos of a listing. Each is uploaded once, into the first free place. */
export class PhotoUploadStore extends StateHolder<PhotoUploadEvent, PhotoUploadState> {
  constructor(
    private readonly vehicleNumber: string,
    private readonly owner: Owner,
    initial: PhotoUploadState,
  ) {
    super(initial)
  }

  protected async onEvent(event: PhotoUploadEvent) {
    if (event.kind === 'PhotosAdded') this.#showSlots(filled(this.state.slots, event.pictures))
    else if (event.kind === 'PhotoRemoved') this.#showSlots(this.state.slots.with(event.slot, null))
    else if (this.state.kind !== 'PhotoUploadRunning') await this.#upload()
  }

  #showSlots(slots: PhotoUploadState['slots']) {
    if (this.state.kind === 'PhotoUploadRunning') return this.emit({ ...this.state, slots })
    this.emit({ kind: slots.some(Boolean) ? 'PhotoCountOk' : 'PhotoCountTooLow', slots })
  }

  async #upload() {
    this.emit({ ...this.state, kind: 'PhotoUploadRunning' })
    const refused = new Set<TruckPhoto>()
    while (!this.closed.aborted) {
      const { slots } = this.state // photos come and go meanwhile
      const slot = slots.findIndex(photo => photo && !photo.key && !refused.has(photo))
      if (slot < 0) break
      const photo = slots[slot]!
      try {
        const { picture } = photo as { picture: Blob }
        const key = await uploadTruckPhoto(picture, this.vehicleNumber, slot, this.owner)
        const uploaded = this.state.slots.map(other =>
          other === photo ? { ...photo, key } : other,
        )
        this.emit({ ...this.state, slots: uploaded })
      } catch (error) {
        refused.add(photo)
        if (error instanceof RestError && ['connection', 'unanswered'].includes(error.kind)) break // others would wait as long
      }
    }
    const { slots } = this.state
    if (!slots.some(Boolean)) return this.emit({ kind: 'PhotoCountTooLow', slots })
    const isDone = slots.every(photo => !photo || photo.key)
    this.emit({ kind: isDone ? 'PhotoUploadDone' : 'PhotoUploadError', slots })
  }
}

function filled(slots: PhotoUploadState['slots'], pictures: Blob[]): PhotoUploadState['slots'] {
  const added = pictures.values()
  return slots.map(photo => {
    if (photo) return photo
    const { value: picture } = added.next()
    return picture ? { picture, key: null } : null
  })
}
