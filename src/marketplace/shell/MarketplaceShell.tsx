/*
 * Loads the navigation data and shows a loading or failure view until it is there, then the tabs.
 * `Shell` holds the tab that was asked for and hands it to `TabPages`, which from then on keeps
 * the opened tabs itself, the current one first. Both phases listen for notifications, so one that
 * comes during the load still decides which tab opens. `listedTab` checks each choice against the
 * data before a page is shown for it.
 */
import { type ComponentProps, type ReactNode, useState } from 'react'
import type { ScreenNameEnum } from '../../core/enums'
import { lateScreen } from '../../toolkit/lateScreen'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import type { MarketplaceNavigationData } from '../api/navigation'
import { NotificationBellController } from '../bell/notificationBellController'
import { BuyerFilterStore } from '../buy/filters/buyerFilterStore'
import { WishlistStore } from '../buy/wishlistStore'
import { notificationTarget } from '../deepLinks'
import { MarketplaceSession } from '../marketplaceSession'
import { MarketplaceTracker } from '../marketplaceTracker'
import { type MarketplaceLandingArgs, type TabPageProps, useMarketplaceRoutes } from '../routes'
import { KeptViews } from '../widgets/KeptViews'
import { MarketplaceBottomBar } from './MarketplaceBottomBar'
import { listedTab, MarketplaceTabsStore } from './marketplaceTabsStore'

/**
 * The import stands inside a function, so evaluating the shell doesn't by itself fetch the page's
 * code. The three screens below work the same way.
 */
const BuyLandingScreen = lateScreen(
  async () => (await import('../buy/BuyLandingScreen')).BuyLandingScreen,
)
const SellLandingScreen = lateScreen(
  async () => (await import('../sell/landing/SellLanding')).SellLanding,
)
const SavedTrucksScreen = lateScreen(
  async () => (await import('../buy/SavedTrucksScreen')).SavedTrucksScreen,
)
const MarketplaceHelpScreen = lateScreen(
  async () => (await import('../help/MarketplaceHelpScreen')).MarketplaceHelpScreen,
)

/** Buying, selling, saved trucks and help, each on a tab. */
export const MarketplaceShell = (landing: MarketplaceLandingArgs) => (
  <Provide holders={[[NotificationBellController, () => new NotificationBellController()]]}>
    <Shell {...landing} />
  </Provide>
)

function Shell({ tab = 'buyScreen' }: MarketplaceLandingArgs) {
  // The prop only sets the first value. The choice may name a tab that the service doesn't list,
  // since there is no data to check it against until the load ends.
  const [wanted, setWanted] = useState(tab)
  const tabs = useHolder(MarketplaceTabsStore)
  const wishlist = useHolder(WishlistStore)
  const state = useHolderState(tabs)
  const trucks = useHolder(BuyerFilterStore) // they load meanwhile
  useOpened(() => {
    MarketplaceTracker.trackView('buy_sell_entry_ab', 'buy_truck')
    wishlist.add({ kind: 'LoadWishlistCount' })
    // Data already held by the shared store is used again, without a new request.
    if (state.kind !== 'NavigationDataLoaded') tabs.send()
  })
  // `opened` matters only when `TabPages` mounts; later choices go to its own state and no longer
  // to `wanted`.
  if (state.kind === 'NavigationDataLoaded')
    return <TabPages data={state.data} opened={listedTab(state.data, wanted)} />
  const failure = state.kind === 'NavigationDataFailed' && state.error
  const retry = () => {
    tabs.send()
    // The trucks load beside the tabs and can fail on their own, so one tap on retry also asks for
    // them again if they did.
    if (trucks.state.kind === 'BuyerFilterFailed') void trucks.listings.loadNext()
  }
  return (
    <LoadingTabs failure={failure} onRetry={failure ? retry : undefined} onSelectTab={setWanted} />
  )
}

type LoadingTabsProps = Pick<TabPageProps, 'onSelectTab'> & ComponentProps<typeof LoadView>

function LoadingTabs({ onSelectTab, ...load }: LoadingTabsProps) {
  // Called here and in `TabPages`, not in `Shell`, so that only the phase on screen answers a
  // notification, with its own way of choosing a tab.
  useNotifications(onSelectTab)
  return (
    <PageFrame appBar={<AppBar />}>
      <LoadView {...load} />
    </PageFrame>
  )
}

const pages: Record<ScreenNameEnum, (props: TabPageProps) => ReactNode> = {
  buyScreen: props => <BuyLandingScreen {...props} />,
  sellScreen: props => <SellLandingScreen {...props} />,
  savedScreen: props => <SavedTrucksScreen {...props} />,
  helpScreen: props => <MarketplaceHelpScreen {...props} />,
}

/** These stay as the owner left them. The others start anew each time. */
const lasting: ScreenNameEnum[] = ['buyScreen', 'sellScreen']

function TabPages({ data, opened }: { data: MarketplaceNavigationData; opened: ScreenNameEnum }) {
  const [seen, setSeen] = useState([opened])
  // There is always a first entry: the list starts with one, and each update puts the chosen tab
  // in front.
  const current = seen[0]!
  const selectTab = (wanted: ScreenNameEnum) => {
    const tab = listedTab(data, wanted)
    // Choosing any tab but the buyer's ends the brand hint for the session.
    if (tab !== 'buyScreen') MarketplaceSession.isBrandHintDue = false
    // From ['savedScreen', 'buyScreen'], choosing 'sellScreen' gives ['sellScreen', 'buyScreen']:
    // the saved page is dropped and will mount anew, while the buyer's stays mounted but hidden.
    // Filtering out `tab` itself keeps each name in the list once, as `KeptViews` uses them for
    // keys.
    setSeen(before => [tab, ...before.filter(other => other !== tab && lasting.includes(other))])
  }
  useNotifications(selectTab)

  const bottomBar = (
    <MarketplaceBottomBar
      entries={data.bottom_nav}
      current={current}
      onTap={tab => {
        // Only taps in the bar that change the tab are tracked here; switches by a notification or
        // by a page itself are not.
        if (tab !== current) trackTabSwitch(current, tab)
        selectTab(tab)
      }}
    />
  )
  return (
    <KeptViews
      className="h-full"
      seen={seen}
      view={tab => pages[tab]({ bottomBar, onSelectTab: selectTab })}
    />
  )
}

/** Follows a notification that the owner taps in the host while the marketplace is open. */
function useNotifications(selectTab: (tab: ScreenNameEnum) => void) {
  const routes = useMarketplaceRoutes()
  const trucks = useHolder(BuyerFilterStore)
  useHolderListener(useHolder(NotificationBellController), state => {
    if (state.kind !== 'NotificationActionReceived') return
    const target = notificationTarget(state.action)
    // An action without a target in the marketplace is ignored.
    if (!target) return
    if ('tab' in target) {
      routes.backTo('buynsell_landing') // or the tab would change unseen
      if (target.tab === 'buyScreen') trucks.add({ kind: 'BuyerListingNotified' })
      selectTab(target.tab)
    } else if (target.contactsOf) routes.open('seller_contact', target.contactsOf)
  })
}

const screenNames: Record<ScreenNameEnum, string> = {
  buyScreen: 'buy_truck',
  sellScreen: 'sell_truck',
  savedScreen: 'wishlist',
  helpScreen: 'buy_sell_help',
}
const tabEvents: Record<ScreenNameEnum, string> = {
  buyScreen: 'buy_truck_btn',
  sellScreen: 'sell_truck_btn',
  savedScreen: 'wishlist_btn',
  helpScreen: 'help_btn',
}
/**
 * The event is named after the tapped tab, the screen after the one being left: going from buying
 * to selling sends 'sell_truck_btn' on 'buy_truck'.
 */
const trackTabSwitch = (left: ScreenNameEnum, tapped: ScreenNameEnum) =>
  MarketplaceTracker.trackClick(tabEvents[tapped], screenNames[left], 'bottom_nav')
