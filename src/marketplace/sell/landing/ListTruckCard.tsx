import { useRef, useState } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState, useOwn } from '../../../toolkit/scope'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { marketplaceTraces } from '../../marketplaceTraces'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { ButtonSpinner } from '../../widgets/ButtonSpinner'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import { type LookUpFailure, lookUpFailure, VehicleLookUp } from '../listing/findListing'
import { openListing } from '../listing/openListing'
import { SellerListingsController } from '../sellerListingsController'
import { ListingErrorSheet } from './ListingErrorSheet'
import { VehicleNumberField } from './VehicleNumberField'

/** A truck's number leads to its form. */
export function ListTruckCard() {
  const card = useRef<HTMLElement>(null)
  const lookUp = useOwn(() => new VehicleLookUp())
  const { kind } = useHolderState(lookUp)
  const [number, setNumber] = useState('')
  const [formatError, setFormatError] = useState<string>()
  const { open } = useMarketplaceRoutes()
  const { forms } = useHolder(SellerListingsController)
  const explain = useExplain(number, setFormatError)
  useHolderListener(lookUp, state => {
    const isSeen = !card.current!.closest('[inert], [hidden]') // the owner may have gone on meanwhile
    if (state.kind === 'ListingLoaded' && isSeen)
      return void open('listing_form', { listing: openListing(forms, state.data) })
    if (state.kind !== 'ListingLoading') marketplaceTraces.stopPerfTrace('buySell_F20')
    if (state.kind === 'ListingFailed' && isSeen) explain(lookUpFailure(state.error))
  })

  const change = (text: string) => {
    setNumber(text)
    setFormatError(undefined)
    lookUp.reset()
  }
  const find = () => {
    marketplaceTraces.startPerfTrace('buySell_F20')
    MarketplaceTracker.trackClick('list_truck_btn', 'sell_truck', 'list_truck_card', {
      veh_no: number,
    })
    lookUp.send(number)
  }
  return (
    <section
      ref={card}
      className="flex flex-col gap-12 rounded-12 border border-line bg-white p-16"
    >
      <h2 className="medium-16">लिस्टिंग के लिए ट्रक नंबर डालें</h2>
      <VehicleNumberField value={number} onChanged={change} error={formatError} onSubmit={find} />
      {kind === 'ListingLoading' ? (
        <ButtonSpinner />
      ) : (
        <MarketplacePrimaryButton label="अपना ट्रक बेचें" className="bg-ink" onTap={find} />
      )}
    </section>
  )
}

/** Tells why the truck can't be listed. */
function useExplain(vehicleNumber: string, showFormatError: (message: string) => void) {
  const navigator = useNavigator()
  return (failure: LookUpFailure) => {
    const { status, message } = failure
    MarketplaceTracker.trackView('listing_error', 'sell_truck', 'error_pop_up', {
      error_type: status ? `FormErrorStatus.${status}` : 'null',
    })
    if (status === 'wrongFormat') return showFormatError(message)
    ;(document.activeElement as HTMLElement | null)?.blur()
    showTransparentBottomSheet(
      navigator,
      <ListingErrorSheet vehicleNumber={vehicleNumber} failure={failure} />,
    )
  }
}
