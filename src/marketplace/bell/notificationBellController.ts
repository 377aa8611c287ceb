import { MethodChannel } from '../../core/hostChannel'
import { askHost } from '../../core/hostMethods'
import { read } from '../../core/rest/kinds'
import { StateHolder } from '../../toolkit/stateHolder'
import { NotificationAction } from '../api/navigation'

type NotificationBellEvent = 'StartPolling' | 'StopPolling' | 'PollTick' | NotificationAction

export type NotificationBellState =
  | { kind: 'NotificationBellIdle' }
  | { kind: 'UnreadCountUpdated'; count: number }
  /** The owner tapped a notification in the host. */
  | { kind: 'NotificationActionReceived'; action: NotificationAction }

const POLL_MS = 2000
const results = MethodChannel.named('COMMUNICATION_WITH_FLUTTER')

/** Asks the host for its unread notifications while a bell is in sight, and hears of those that the owner taps. */
export class NotificationBellController extends StateHolder<
  NotificationBellEvent,
  NotificationBellState
> {
  #polling?: ReturnType<typeof setInterval>
  #stopListening: () => void

  constructor() {
    super({ kind: 'NotificationBellIdle' })
    this.#stopListening = results.handle('onBuyAndSellNotificationClick', notification =>
      this.add(read(NotificationAction, notification ?? {})),
    )
  }

  protected async onEvent(event: NotificationBellEvent) {
    if (event === 'StartPolling') {
      this.#polling ??= setInterval(() => this.add('PollTick'), POLL_MS)
    } else if (event === 'StopPolling') {
      this.#stopPolling()
    } else if (event === 'PollTick') {
      const count = await fetchUnreadNotificationCount()
      if (count !== undefined) this.emit({ kind: 'UnreadCountUpdated', count })
    } else {
      this.emit({ kind: 'NotificationActionReceived', action: event })
    }
  }

  #stopPolling() {
    clearInterval(this.#polling)
    this.#polling = undefined
  }

  override close() {
    this.#stopPolling()
    this.#stopListening()
    super.close()
  }
}

export async function fetchUnreadNotificationCount(): Promise<number | undefined> {
  const count = await askHost('getUnreadBuyAndSellNotificationCount')
  return Number.isInteger(count) ? (count as number) : undefined
}
