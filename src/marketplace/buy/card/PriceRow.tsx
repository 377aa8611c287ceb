/*
 * Shows the price of a truck beside two buttons, one to call the seller and one to write to him on
 * WhatsApp. Both buttons go through the same function, which reports the tap and then hands over
 * the seller's number. The place of the card decides what is reported and whether the bargaining
 * note appears.
 */
import { formatCompactRupees } from '../../../core/formats'
import { useHolder } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import whatsAppIcon from '../../../widgets/assets/icons/whatsapp_icon.svg'
import { callNumber } from '../../../widgets/callNumber'
import { ShineSweepPainter } from '../../../widgets/painters'
import { BuyerActivityUseCases } from '../../api/buyerUseCases'
import type { ListingCard } from '../../api/listings'
import phoneIcon from '../../assets/images/phone_icon.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { chatWithSeller } from './contactSeller'
import { type CardPlace, listingPairs } from './listingEvents'

/** The price, and the ways to the seller. */
export function PriceRow({ listing, place }: { listing: ListingCard; place: CardPlace }) {
  const store = useHolder(BuyerFilterStore)
  const { order_id, price, user_info: seller } = listing
  // A place without an index, as among the saved trucks, gets the note on each card. In the
  // buyer's list every third card has it: index 2 gives 3 % 3 === 0, index 3 gives 4 % 3 === 1.
  const isNegotiable = !('index' in place) || (place.index + 1) % 3 === 0

  function contact(kind: 'call' | 'whatsapp') {
    const { index, type, vehicle_number } = listingPairs(listing, place, store)
    // Position and result type describe the buyer's list, so a saved truck sends its number alone.
    const pairs =
      place.screen === 'buy_truck' ? { vehicle_number, index, type } : { vehicle_number }
    void BuyerActivityUseCases.recordListingEvent(`${kind}Button`, order_id)
    MarketplaceTracker.trackClick(`${kind}_btn`, place.screen, 'vehicle_card', pairs)
    // Both functions take the phone number alone, so one call serves either button. Nothing here
    // waits for the result.
    void (kind === 'call' ? callNumber : chatWithSeller)(seller.phone_no)
  }

  // The WhatsApp button holds a picture with an empty alt, so its aria-label is what gives it a
  // name.
  return (
    <div className="flex flex-wrap items-center gap-8">
      <div className="grow whitespace-nowrap">
        <p className="bold-20">{formatCompactRupees(price)}</p>
        {isNegotiable && <p className="regular-12 text-grey">(मोल भाव हो जायेगा)</p>}
      </div>
      <div className="ml-auto flex gap-8 whitespace-nowrap">
        <AppButton.filled onTap={() => contact('call')} className="relative w-auto px-16">
          <ShineSweepPainter colour="#3385ff" />
          <img src={phoneIcon} alt="" className="relative size-18 max-[340px]:hidden" />
          <span className="relative">कॉल करें</span>
        </AppButton.filled>
        <AppButton.filled
          aria-label="WhatsApp"
          onTap={() => contact('whatsapp')}
          className="relative w-48 shrink-0 bg-[#25b04f] p-0"
        >
          <ShineSweepPainter colour="#74eb7e" />
          <img src={whatsAppIcon} alt="" className="relative size-24" />
        </AppButton.filled>
      </div>
    </div>
  )
}
