/*
 * Collects a name and a phone number and sends them as a call request. The fields start from
 * MarketplaceSession and are edited in local state, which goes back to the session on confirming.
 * HelpRequestStore then drives the sheet: loading replaces the button, and a taken request closes
 * it.
 */
import { useState } from 'react'
import { usePage } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { LoadView } from '../../widgets/LoadView'
import { MarketplaceSession } from '../marketplaceSession'
import { MarketplaceTracker } from '../marketplaceTracker'
import { ContactFields } from '../widgets/ContactFields'
import { MarketplacePrimaryButton } from '../widgets/MarketplacePrimaryButton'
import { HelpRequestStore } from './helpRequestStore'

const SCREEN = 'buy_sell_help'
const POPUP = 'contact_details_pop_up'

/** Asks whom to call, and closes when the request is taken. */
export function ContactDetailsPopup() {
  const page = usePage()
  const requests = useHolder(HelpRequestStore)
  const { kind } = useHolderState(requests)
  const [contact, setContact] = useState({
    name: MarketplaceSession.operatorName,
    phone: MarketplaceSession.operatorNumber,
  })
  useOpened(() => MarketplaceTracker.trackView(POPUP, SCREEN, POPUP))
  // Closing waits for this state and not for the tap, so after a failure the sheet stays open with
  // the entered contact and the button returns.
  useHolderListener(requests, ({ kind }) => {
    if (kind === 'HelpRequestTaken') page.close()
  })

  function confirm() {
    // Written before sending, since the help page reads the number from the session once the
    // request is taken. Closing the sheet without confirming leaves the session as it was.
    MarketplaceSession.operatorName = contact.name
    MarketplaceSession.operatorNumber = contact.phone
    MarketplaceTracker.trackClick('confirm_btn', SCREEN, POPUP)
    requests.send(contact)
  }

  return (
    <CloseableBottomSheet onClose={() => MarketplaceTracker.trackCrossButton(POPUP, SCREEN)}>
      <div className="flex flex-col gap-16 px-16 pt-24 pb-16">
        <ContactFields contact={contact} onChanged={setContact} />
        {kind === 'HelpRequestLoading' ? (
          <LoadView />
        ) : (
          <MarketplacePrimaryButton label="कन्फर्म करें" onTap={confirm} />
        )}
      </div>
    </CloseableBottomSheet>
  )
}
