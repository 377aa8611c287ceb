import type { CardSelection } from '../../../core/enums'
import { useHolderState } from '../../../toolkit/scope'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import type { SellListingForm } from '../listing/sellListingForm'
import type { SellListingStore } from '../listing/sellListingStore'
import { useSeenAboveKeyboard } from '../useSeenAboveKeyboard'

/** What the card of a step gets from its form. */
export type StepCardProps = {
  listing: SellListingStore
  isOpen: boolean
  /** The step is done; its tile may close. */
  onNext: () => void
}

type StepNextButtonProps = Omit<StepCardProps, 'isOpen'> & {
  step: CardSelection
  /** The step's name in reports. */
  card: string
  /** The value, once it holds. */
  fields: Partial<SellListingForm> | false
}

/** Hands the value of a step to the listing. Not there while nothing is left to do. */
export function StepNextButton({ listing, step, card, fields, onNext }: StepNextButtonProps) {
  const isDone = useHolderState(listing).doneSteps.has(step)
  const button = useSeenAboveKeyboard(!!fields && !isDone)
  if (isDone) return null
  const goOn = (fields: Partial<SellListingForm>) => () => {
    MarketplaceTracker.trackClick('continue_btn', 'vehicle_details_fetching', 'vehicle_info_card', {
      characteristic_name: card,
    })
    listing.add({ kind: 'ListingFieldChanged', fields })
    listing.add({ kind: 'ListingStepChanged', step, isDone: true })
    onNext()
  }
  return (
    <div ref={button} className="flex scroll-mb-16 flex-col pt-16">
      <MarketplacePrimaryButton label="आगे बढ़ें" onTap={fields ? goOn(fields) : undefined} />
    </div>
  )
}
