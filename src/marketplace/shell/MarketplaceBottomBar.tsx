/*
 * Draws the bar of tabs below the marketplace's pages and reports taps through `onTap`. The
 * entries come from the navigation data, and each name is turned into a screen by `tabFromName`,
 * so the comparison with `current` and the tap both work with screens, not with the service's
 * names. The saved tab also carries a badge that reads its count from the shared `WishlistStore`.
 */
import type { ScreenNameEnum } from '../../core/enums'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { RemoteImage } from '../../widgets/RemoteImage'
import type { NavigationTab } from '../api/navigation'
import { WishlistStore } from '../buy/wishlistStore'
import { tabFromName } from './marketplaceTabsStore'

type MarketplaceBottomBarProps = {
  entries: NavigationTab[]
  current: ScreenNameEnum
  onTap: (tab: ScreenNameEnum) => void
}

export function MarketplaceBottomBar({ entries, current, onTap }: MarketplaceBottomBarProps) {
  return (
    <nav className="flex shrink-0 border-t border-line bg-white">
      {entries.map(({ name, defaultLabel, activeIcon, inactiveIcon }) => {
        // A name that `tabFromName` doesn't know becomes 'helpScreen', so an entry is never
        // without a target.
        const tab = tabFromName(name)
        const isCurrent = tab === current
        return (
          <button
            key={name}
            type="button"
            aria-current={isCurrent ? 'page' : undefined}
            className="app-button medium-12 min-h-56 flex-1 flex-col gap-2 rounded-none text-grey aria-[current]:text-ink"
            onClick={() => onTap(tab)}
          >
            <span className="relative">
              <RemoteImage
                address={isCurrent ? activeIcon : inactiveIcon}
                alt=""
                width={24}
                height={24}
              />
              {tab === 'savedScreen' && <SavedCountBadge />}
            </span>
            {defaultLabel}
          </button>
        )
      })}
    </nav>
  )
}

/** Without its number while that is being counted anew. */
function SavedCountBadge() {
  const { kind, count } = useHolderState(useHolder(WishlistStore))
  // An empty or zero count hides the badge. With a count of '3' in a state other than
  // 'WishlistCountLoaded', the badge stays but is blank.
  if (count === '' || count === '0') return null
  return (
    <span className="bold-10 absolute -top-6 left-14 flex h-18 min-w-18 items-center justify-center rounded-full border-2 border-white bg-danger px-3 text-white">
      {kind === 'WishlistCountLoaded' && count}
    </span>
  )
}
