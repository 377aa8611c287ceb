import { BubblePointer } from '../live/map/BubblePointer'
import { SpeedBadge } from '../live/map/SpeedBadge'
import { TitleCaseText } from '../titleCase'

/** Stands over a place of a track: its address, and how fast the truck is there. */
export function VehicleInfoBubble({
  address,
  maxLines,
  speedText,
}: {
  address: string
  maxLines: number
  speedText?: string
}) {
  return (
    <div className="flex w-252 flex-col items-center text-white">
      <div className="flex w-full items-center gap-12 rounded-4 bg-[#3a3a3ab3] px-16 py-10">
        {speedText !== undefined && <SpeedBadge speed={speedText} />}
        <p className="regular-12 line-clamp-(--lines)" style={{ '--lines': maxLines } as object}>
          {TitleCaseText.toTitleCase(address) || 'Address not available'}
        </p>
      </div>
      <BubblePointer className="bg-[#3a3a3ab3]" />
    </div>
  )
}
