import { answerOf, RestError } from '../../../core/rest/apiResult'
import type { Owner } from '../../../core/rest/restClient'
import { MarketplaceRepository } from '../../api/repositories'

/** Each of the five places names its photo so, whatever it shows. */
const photoSideNames = ['front-side', 'back-side', 'driver-side', 'conductor-side', 'meter-reading']

/** Answers the key under which the service keeps the photo. */
export async function uploadTruckPhoto(
  photo: Blob,
  vehicleNumber: string,
  slot: number,
  owner: Owner,
): Promise<string> {
  const form = new FormData()
  const name = `${vehicleNumber}-${photoSideNames[slot]}-${Date.now()}.jpg`
  form.append('image', new File([photo], name, { type: 'application/octet-stream' }))
  const upload = MarketplaceRepository.uploadPhoto(vehicleNumber, form, { owner })
  const key = answerOf(await upload)
  if (!isKey(key)) throw new RestError('status', 'The service gave no key for the photo')
  return key
}

/** Some refusals come with the status of a success, as JSON or as a page. */
const isKey = (answer: string) => /^[^\s<{]/.test(answer)
