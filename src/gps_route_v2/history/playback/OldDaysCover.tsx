import { X } from 'lucide-react'
import { AppButton } from '../../../widgets/AppButton'
import { MapUnavailable } from '../MapUnavailable'

/** Lies over the play-back when the owner has chosen days that it can't show. */
export function OldDaysCover({
  onClose,
  onItinerary,
}: {
  onClose: () => void
  /** Shows the days as a list, where there is one to go back to. */
  onItinerary?: () => void
}) {
  return (
    <div className="absolute inset-0 flex flex-col items-center justify-center gap-40 bg-black/70 px-32 safe-area">
      <AppButton.icon label="Close" className="absolute top-8 right-8 text-white" onTap={onClose}>
        <X size={28} />
      </AppButton.icon>
      <MapUnavailable />
      {onItinerary && (
        <AppButton.filled
          label="View itinerary instead"
          className="max-w-232"
          onTap={onItinerary}
        />
      )}
    </div>
  )
}
