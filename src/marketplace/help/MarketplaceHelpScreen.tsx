/*
 * Offers a call back and, once the request is taken, shows a thank-you in its place. The screen
 * creates the HelpRequestStore and CallRequest watches it, while the contact itself is asked for
 * in a bottom sheet. Control returns through the store's state: the sheet passes no result back.
 */
import { useNavigator } from '../../toolkit/navigator'
import { Provide, useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { RemoteImage } from '../../widgets/RemoteImage'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { marketContent } from '../marketContent'
import { MarketplaceSession } from '../marketplaceSession'
import { MarketplaceTracker } from '../marketplaceTracker'
import type { TabPageProps } from '../routes'
import { MarketplacePrimaryButton } from '../widgets/MarketplacePrimaryButton'
import { ContactDetailsPopup } from './ContactDetailsPopup'
import { HelpRequestStore } from './helpRequestStore'

/** Where the owner asks the marketplace's people for a call. */
export function MarketplaceHelpScreen({ bottomBar }: TabPageProps) {
  const navigator = useNavigator()
  useOpened(() => MarketplaceTracker.trackScreenView('buy_sell_help'))
  const leave = () => {
    MarketplaceTracker.trackBackButton('buy_sell_help')
    // Leaves the whole marketplace module, as this is a tab and not a page opened on top of
    // another.
    navigator.leaveModule()
  }
  return (
    <PageFrame appBar={<AppBar title="सहायता" onBack={leave} />} footer={bottomBar}>
      <div className="flex min-h-full flex-col items-center justify-center gap-8 p-24 text-center">
        <Provide holders={[[HelpRequestStore, () => new HelpRequestStore()]]}>
          <CallRequest />
        </Provide>
      </div>
    </PageFrame>
  )
}

/**
 * Separate from the screen so that it sits below Provide and can look up the store.
 */
function CallRequest() {
  const navigator = useNavigator()
  const { kind } = useHolderState(useHolder(HelpRequestStore))
  // This branch offers no new request, so the thank-you stays for as long as the store keeps this
  // state. The number in it is read from MarketplaceSession when drawing, and ContactDetailsPopup
  // has put the confirmed one there before sending.
  if (kind === 'HelpRequestTaken')
    return (
      <>
        <Picture name="BuyAndSell_helpSectionSuccess.svg" />
        <h2 className="semiBold-18">कॉल रेक़ुएस्ट कर दी गयी है</h2>
        <p className="regular-16 text-dim">
          {`धन्यवाद, हमारी टीम जल्दी ही ${MarketplaceSession.operatorNumber}, पर आपसे संपर्क करेगी।.`}
        </p>
      </>
    )
  // Tapping sends nothing yet: it opens the sheet, and the request goes out when the contact is
  // confirmed there.
  const requestCall = () => {
    MarketplaceTracker.trackClick('request_call', 'buy_sell_help')
    showTransparentBottomSheet(navigator, <ContactDetailsPopup />)
  }
  return (
    <>
      <Picture name="BuyAndSell_helpSectionImage.svg" />
      <h2 className="semiBold-18">कोई समस्या है?</h2>
      <p className="regular-16 text-dim">किसी भी समस्या के मामले में हम आपकी सहायता हेतु तैयार हैं।</p>
      <MarketplacePrimaryButton label="कॉल बैक का रेक़ुएस्ट करें" onTap={requestCall} className="mt-24" />
    </>
  )
}

/**
 * The name is a file name, which marketContent places under img/. The empty alt marks the picture
 * as decoration, so screen readers pass over it and read the heading. The width and height are the
 * same for both pictures, and max-w-full lets them shrink on narrow screens.
 */
const Picture = ({ name }: { name: string }) => (
  <RemoteImage
    address={marketContent(name)}
    alt=""
    width={280}
    height={200}
    className="max-w-full"
  />
)
