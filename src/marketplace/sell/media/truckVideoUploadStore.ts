import type { Owner } from '../../../core/rest/restClient'
import { uploadFile } from '../../../core/rest/uploadFile'
import type { PickedFile } from '../../../platform/camera'
import { StateHolder } from '../../../toolkit/stateHolder'
import { sizeText, type VideoMediaConfig } from '../../api/mediaConfig'
import { PresignedUrlUseCase } from '../../api/sellerUseCases'
import { MarketplaceTracker } from '../../marketplaceTracker'

export type TruckVideoState =
  | { kind: 'VideoIdle' }
  | { kind: 'VideoRejected'; reason: string }
  /** `share`: how much of it has gone out, from 0 to 1. */
  | { kind: 'VideoUploading'; address: string; share: number }
  | { kind: 'VideoUploadFailed'; address: string; chosen: VideoChosen }
  /** The service keeps it under this key. */
  | { kind: 'VideoReady'; address: string; key: string | null }

type VideoChosen = { kind: 'VideoChosen'; video: PickedFile; config: VideoMediaConfig }
type TruckVideoEvent = VideoChosen | { kind: 'VideoCleared' }

/** The video of a listing. The one chosen last counts, and takes the place of one that still goes out. */
export class TruckVideoUploadStore extends StateHolder<TruckVideoEvent, TruckVideoState> {
  #upload = new AbortController()

  constructor(
    private readonly vehicleNumber: string,
    private readonly owner: Owner,
    initial: TruckVideoState,
  ) {
    super(initial)
  }

  protected async onEvent(event: TruckVideoEvent) {
    this.#upload.abort()
    if (event.kind === 'VideoCleared') return this.emit({ kind: 'VideoIdle' })
    const { signal } = (this.#upload = new AbortController())
    const next = await this.#send(event, signal)
    if (!signal.aborted) this.emit(next)
  }

  async #send(chosen: VideoChosen, signal: AbortSignal): Promise<TruckVideoState> {
    const { video, config } = chosen
    const { address } = video
    this.emit({ kind: 'VideoUploading', address, share: 0 })
    try {
      const reason = await reasonAgainst(video, config)
      if (reason) return { kind: 'VideoRejected', reason }
      const key = `buy_sell_${this.vehicleNumber}/${video.name}`
      const asked = PresignedUrlUseCase.call(key, this.owner)
      const [place, file] = await Promise.all([asked, read(video)])
      await uploadFile(
        place,
        file,
        share => this.emit({ kind: 'VideoUploading', address, share }),
        signal,
      )
      this.#trackEnd('success')
      return { kind: 'VideoReady', address, key }
    } catch {
      if (!signal.aborted) this.#trackEnd('failed')
      return { kind: 'VideoUploadFailed', address, chosen }
    }
  }

  override close() {
    this.#upload.abort()
    super.close()
  }

  #trackEnd(status: 'success' | 'failed') {
    MarketplaceTracker.trackView('upload_status', 'vehicle_details_fetching', 'vehicle_info_card', {
      vehicle_number: this.vehicleNumber,
      status,
    })
  }
}

const read = async ({ address }: PickedFile) => (await fetch(address)).blob()

const MB = 1024 ** 2

/** Why a video can't be taken. All limits count in whole minutes, seconds and megabytes. */
async function reasonAgainst(
  video: PickedFile,
  config: VideoMediaConfig,
): Promise<string | undefined> {
  const { min_length_seconds: least, max_length_seconds: most, max_size_bytes: bytes } = config
  const seconds = await lengthOf(video.address)
  if (seconds === null) return 'यह वीडियो आपके फ़ोन पर नहीं खुल रही, कृपया दूसरी वीडियो चुनें'
  const minutes = Math.floor(most / 60)
  if (Math.floor(seconds / 60) > minutes)
    return `${minutes} मिनट से ज्यादा की वीडियो अपलोड नहीं हो सकती`
  if (Math.floor(seconds) < least) return `${least} सेकंड से कम की वीडियो अपलोड नहीं हो सकती`
  const size = video.bytes ?? (await read(video)).size
  if (Math.floor(size / MB) > Math.floor(bytes / MB))
    return `${sizeText(config)} से ज्यादा की वीडियो अपलोड नहीं हो सकती`
  return undefined
}

/** Seconds. None for a video that the phone can't read. */
function lengthOf(address: string): Promise<number | null> {
  return new Promise(resolve => {
    const player = document.createElement('video')
    player.preload = 'metadata'
    player.onloadedmetadata = () => resolve(player.duration)
    player.onerror = () => resolve(null)
    player.src = address
  })
}
