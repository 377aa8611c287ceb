import { TruckPhotoUpload } from '../media/TruckPhotoUpload'
import { TruckVideoUpload } from '../media/TruckVideoUpload'
import type { StepCardProps } from './StepNextButton'

export const TruckMediaCard = (card: StepCardProps) => (
  <div className="flex flex-col gap-24">
    <TruckPhotoUpload {...card} />
    <TruckVideoUpload listing={card.listing} />
  </div>
)
