import { useState } from 'react'
import type { CardSelection } from '../../../core/enums'
import type { SellListingStore } from '../listing/sellListingStore'

/** What the seller has put into a step. The form keeps it, and it counts once he goes on. */
export function useStepText(
  listing: SellListingStore,
  step: CardSelection,
  stored: string,
): [text: string, change: (text: string) => void] {
  const [text, setText] = useState(() => listing.state.drafts[step] ?? stored)
  const change = (draft: string) => {
    setText(draft)
    listing.add({ kind: 'ListingStepDrafted', step, draft })
  }
  return [text, change]
}
