import { type RefObject, useEffect, useRef, useState } from 'react'
import { MethodChannel } from '../../core/hostChannel'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { showCoachMarks } from '../../widgets/coachMarks'
import { useWhileInSight } from '../../widgets/useWhileInSight'
import notifIcon from '../assets/images/notif_icon.svg'
import { CoachMarkPreferences } from '../coachMarkPreferences'
import { MarketplaceTracker } from '../marketplaceTracker'
import {
  fetchUnreadNotificationCount,
  NotificationBellController,
} from './notificationBellController'

const REST_MS = 500
const activities = MethodChannel.named('COMMUNICATION_WITH_ACTIVITY')

/** Shows how many notifications are unread, and opens the host's list of them. */
export function NotificationBell() {
  const controller = useHolder(NotificationBellController)
  const state = useHolderState(controller)
  const bell = useRef<HTMLDivElement>(null)
  const [isSeen, setSeen] = useState(false)
  useWhileInSight(bell, 1, () => {
    setSeen(true)
    const start = setTimeout(() => controller.add('StartPolling'), REST_MS)
    return () => {
      setSeen(false)
      clearTimeout(start)
      controller.add('StopPolling')
    }
  })
  const count = state.kind === 'UnreadCountUpdated' ? state.count : 0
  useHint(bell, isSeen && count > 0)
  return (
    <div ref={bell} className="relative shrink-0">
      <AppButton.icon label={`Notifications${count ? `: ${count} new` : ''}`} onTap={openList}>
        <img src={notifIcon} alt="" className="size-32" />
      </AppButton.icon>
      {count > 0 && (
        <span className="bold-10 pointer-events-none absolute top-4 right-2 flex h-18 min-w-18 items-center justify-center rounded-full bg-danger px-4 text-white">
          {count < 10 ? count : '9+'}
        </span>
      )}
    </div>
  )
}

/** Points the bell out, once on each phone. Each side of the marketplace has a bell. */
function useHint(bell: RefObject<HTMLElement | null>, showsNews: boolean) {
  const navigator = useNavigator()
  useEffect(() => {
    if (!showsNews) return
    const timer = setTimeout(async () => {
      if (await CoachMarkPreferences.take('flutterShowNotificationCoachMark'))
        void showCoachMarks(navigator, [{ target: bell, bubble: 'You have a new notification' }])
    }, REST_MS)
    return () => clearTimeout(timer)
  }, [navigator, bell, showsNews])
}

function openList() {
  void trackTap()
  activities.invoke('OpenNotificationPage').catch(() => {})
}

async function trackTap() {
  const count = (await fetchUnreadNotificationCount()) ?? 0
  MarketplaceTracker.trackClick('notification_cta', 'buy_truck', 'top_nav', {
    notification_count: count,
  })
}
