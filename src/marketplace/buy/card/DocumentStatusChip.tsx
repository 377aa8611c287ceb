import type { ListingCard } from '../../api/listings'
import greaterThan from '../../assets/images/ic_greater_than.svg'
import pending from '../../assets/images/ic_pending.svg'
import success from '../../assets/images/ic_star_success.svg'

type DocumentStatusChipProps = { listing: ListingCard; onTap: () => void }

/** Tells whether a truck's papers are in order, and leads to them. */
export function DocumentStatusChip({ listing, onTap }: DocumentStatusChipProps) {
  const { complete_document: isComplete, incomplete_document_count: missing } = listing
  return (
    <button type="button" className="-my-8 -mr-4 shrink-0 px-4 py-8" onClick={onTap}>
      <span
        className={`medium-12 flex min-h-28 items-center gap-4 rounded-full px-8 ${isComplete ? 'bg-[#e7f4e8]' : 'bg-[#fdf3da]'}`}
      >
        <img src={isComplete ? success : pending} alt="" className="size-16" />
        {isComplete ? 'कागज़ पुरे है' : `${missing} कागज़ एक्सपायर`}
        <img src={greaterThan} alt="" className="h-10" />
      </span>
    </button>
  )
}
