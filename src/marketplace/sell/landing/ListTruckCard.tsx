import { useRef, useState } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { LoadView } from '../../../widgets/LoadView'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { marketplaceTraces } from '../../marketplaceTraces'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { MarketplacePrimaryButton } from '../../widgets/MarketplacePrimaryButton'
import { lookUpFailure, VehicleLookUp } from '../listing/findListing'
import { SellListingStore } from '../listing/sellListingStore'
import { SellerListingsController } from '../sellerListingsController'
import { ListingErrorSheet } from './ListingErrorSheet'
import { VehicleNumberField } from './VehicleNumberField'

/** A truck's number leads to its form. */
export function ListTruckCard() {
  const card = useRef<HTMLElement>(null)
  const lookUp = useHolder(VehicleLookUp)
  const { kind } = useHolderState(lookUp)
  const [number, setNumber] = useState('')
  const [formatError, setFormatError] = useState<string>()
  const showAnswer = useAnswer(setFormatError)
  useHolderListener(lookUp, state => {
    const hasGone = card.current!.closest('[inert], [hidden]')
    if (hasGone && state.kind !== 'ListingInitial') lookUp.reset()
    else showAnswer(state, number)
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
        <LoadView />
      ) : (
        <MarketplacePrimaryButton label="अपना ट्रक बेचें" className="bg-ink" onTap={find} />
      )}
    </section>
  )
}

/** Opens the form, or tells why the truck can't be listed. */
function useAnswer(showFormatError: (message: string) => void) {
  const navigator = useNavigator()
  const { open } = useMarketplaceRoutes()
  const listings = useHolder(SellerListingsController)
  return (state: VehicleLookUp['state'], number: string) => {
    if (state.kind === 'ListingLoaded') {
      const left = listings.resume(state.data.vehicle_no)
      open('listing_form', { listing: left ?? new SellListingStore(state.data) })
    }
    if (state.kind !== 'ListingFailed') return
    marketplaceTraces.stopPerfTrace('buySell_F20')
    const failure = lookUpFailure(state.error)
    MarketplaceTracker.trackView('listing_error', 'sell_truck', 'error_pop_up', {
      error_type: failure.status ? `FormErrorStatus.${failure.status}` : 'null',
    })
    if (failure.status === 'wrongFormat') return showFormatError(failure.message)
    const input = document.activeElement as HTMLElement | null
    input?.blur()
    showTransparentBottomSheet(
      navigator,
      <ListingErrorSheet vehicleNumber={number} failure={failure} />,
    )
  }
}
