/*
 * Lists the buyers who got in touch about one order, page by page, with a button to ring each of
 * them. The paging controller runs the loader; the first page also brings the total and the
 * vehicle number, which go into state for the bar and for the events of the cards. Until that
 * answer is there, the bar shows just its close button.
 */
import { Phone, X } from 'lucide-react'
import { useState } from 'react'
import { usePage } from '../../../toolkit/navigator'
import { ApiPagedList } from '../../../widgets/ApiPagedList'
import { AppButton } from '../../../widgets/AppButton'
import { callNumber } from '../../../widgets/callNumber'
import { EmptyView } from '../../../widgets/EmptyView'
import { PageFrame } from '../../../widgets/PageFrame'
import { pageOf, usePagingController } from '../../../widgets/pagingController'
import { filledDataOf } from '../../api/answers'
import type { BuyerContact } from '../../api/sellerListings'
import { EngagementPageUseCase } from '../../api/sellerUseCases'
import avatar from '../../assets/images/user_avatar_contact.svg'
import { MarketplaceTracker } from '../../marketplaceTracker'

/**
 * What the bar tells about the truck; the state is undefined until the first page has come.
 */
type Header = { count: number; vehicleNumber: string }

/** The buyers who called about one truck, or wrote. */
export function SellerContactsScreen({ orderId = '0' }: { orderId?: string }) {
  const [header, setHeader] = useState<Header>()
  const buyers = usePagingController(
    async (page, signal) => {
      // One answer serves two ends: `vn` and `tcc` fill the header, `udl` holds the buyers of this
      // page.
      const { vn, tcc, udl } = filledDataOf(
        await EngagementPageUseCase.call(orderId, page, { signal }),
      )
      // Pages count from 0. Without this test each further page would report the screen view again
      // and set the header anew.
      if (page === 0) {
        // Kept in a local value because the state set next can't be read before a later render,
        // and the event needs the figures now. A missing total becomes 0.
        const header = { count: tcc ?? 0, vehicleNumber: vn ?? '' }
        setHeader(header)
        MarketplaceTracker.trackView('screen_view', 'buyer_contacts', '', {
          vehicle_number: header.vehicleNumber,
          number_of_user: header.count,
        })
      }
      return pageOf(udl)
    },
    buyer => buyer.phone,
  )
  return (
    <PageFrame className="bg-page" appBar={<ContactsBar header={header} />}>
      <ApiPagedList
        controller={buyers}
        row={buyer => <BuyerContactCard buyer={buyer} vehicleNumber={header?.vehicleNumber} />}
        empty={<EmptyView title="अभी तक किसी खरीददार ने आपसे संपर्क नहीं किया है" />}
        className="px-16 py-8"
      />
    </PageFrame>
  )
}

function ContactsBar({ header }: { header: Header | undefined }) {
  const page = usePage()
  return (
    <header className="relative flex min-h-56 shrink-0 items-center gap-4 bg-white px-4 shadow-floating">
      <AppButton.icon label="Close" className="text-ink" onTap={() => page.close()}>
        <X size={20} />
      </AppButton.icon>
      {header && (
        <h1 className="medium-16 min-w-0 grow py-8">
          {`${header.count} लोगों ने आपको संपर्क किया`}
          <span className="regular-12 block text-muted">{header.vehicleNumber}</span>
        </h1>
      )}
    </header>
  )
}

type BuyerContactCardProps = { buyer: BuyerContact; vehicleNumber: string | undefined }

function BuyerContactCard({ buyer: { name, phone }, vehicleNumber }: BuyerContactCardProps) {
  // A buyer without a name or a number gets no card: there would be nobody to show or nothing to
  // ring.
  if (name === null || phone === null) return null
  const call = () => {
    MarketplaceTracker.trackClick('call_buyer_btn', 'buyer_contacts', 'vehicle_card', {
      vehicle_number: vehicleNumber,
      contact_number: phone,
    })
    // Not awaited, as the handler has nothing left to do; the click has been reported by then.
    void callNumber(phone)
  }
  return (
    <div className="my-8 flex min-h-76 items-center gap-16 rounded-12 border border-edge bg-white py-8 pr-8 pl-16">
      <img src={avatar} alt="" className="size-28" />
      <p className="min-w-0 grow wrap-anywhere">
        <span className="regular-14 block text-dim">{name}</span>
        <span className="medium-16 block select-text">{phone}</span>
      </p>
      <AppButton.icon label={`Call ${name}`} className="text-brand" onTap={call}>
        <Phone size={24} />
      </AppButton.icon>
    </div>
  )
}
