/**
 * Turns an order's status into a label and its colour class; null or an unlisted status, such as
 * 'INCOMPLETE', gets the unfinished one.
 */
type ListingStatus = { label: string; className: string }

const unfinished: ListingStatus = { label: 'अधूरी लिस्टिं', className: 'text-[#e09d00]' }

const statuses: Record<string, ListingStatus> = {
  APPROVE: { label: 'एक्टिव', className: 'text-success' },
  PENDING: { label: 'जांच चल रही है', className: 'text-[#e09d00]' },
  REJECT: { label: 'रद्द', className: 'text-wrong' },
}

/** How far a listing has come, in words. */
export const listingStatus = (status: string | null) => statuses[status ?? ''] ?? unfinished
