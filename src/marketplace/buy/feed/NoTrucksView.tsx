/*
 * Says that no truck fits and, if there are trucks without the filters, offers them with their
 * number. The button only adds an event to the store, which is left to act on it.
 */
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { EmptyView } from '../../../widgets/EmptyView'
import yellowTruck from '../../assets/images/yellow_truck.svg'
import { BuyerFilterStore } from '../filters/buyerFilterStore'

/** Nothing fits the buyer's choice. He is offered what there is without it. */
export function NoTrucksView() {
  const store = useHolder(BuyerFilterStore)
  const { unfilteredTotal } = useHolderState(store)
  return (
    <EmptyView
      picture={yellowTruck}
      title="ट्रक उपलब्ध नहीं है"
      text="इस फ़िल्टर के लिए कोई ट्रक उपलब्ध नहीं है"
    >
      {unfilteredTotal > 0 && (
        <AppButton.filled
          label={`${compactCount(unfilteredTotal)} अन्य ट्रक देखें`}
          onTap={() => store.add({ kind: 'SeeOtherTrucksRequested' })}
          className="w-240"
        />
      )}
    </EmptyView>
  )
}

/**
 * The fixed locale keeps Latin digits and the K and M endings, whatever the language of the phone:
 * 1234567 becomes 1.235M.
 */
const compact = new Intl.NumberFormat('en-US', { notation: 'compact', maximumFractionDigits: 3 })

/** 999, and then 1K or 12.345K. */
export const compactCount = (count: number) => compact.format(count)
