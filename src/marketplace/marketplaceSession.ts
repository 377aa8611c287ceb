import * as z from 'zod/mini'
import { askConnection, askHostUrl, askText } from '../core/hostMethods'
import { isMap, NativeAppChannel, readTextMap, type TextMap } from '../core/hostRequest'
import { nameOwner } from '../core/owners'
import { read, text } from '../core/rest/kinds'
import type { RestConnection } from '../core/rest/restClient'
import { NotificationAction } from './api/navigation'

/** What the host said at the latest start. Where it says nothing, its earlier word stands. */
export const MarketplaceSession = {
  /** Milliseconds until the buyer's page proposes brands by itself. */
  brandHintDelay: 5000,
  /** Until that was done, or the buyer went elsewhere. */
  isBrandHintDue: true,
  /** Milliseconds that a card must stay in view to count as seen. */
  cardViewTime: 1000,
  /** Percent of a card that must be in view. */
  cardVisibleShare: 50,
  isBannerView: false,
  isListBreaker: false,
  /** Pages offer a switch between buying and selling. */
  isToggle: false,
  /** Those that the owner last confirmed, or that the host names at a start. */
  operatorName: '',
  operatorNumber: '',
  /** An unfinished listing that the module is opened for. */
  orderNumber: null as string | null,
  /** The notification that the module is opened for. */
  notification: null as NotificationAction | null,
}

type Session = typeof MarketplaceSession

/** Asks the host, and keeps its answers unless a later start has taken over meanwhile. */
export async function loadMarketplaceSession(closed: AbortSignal): Promise<RestConnection> {
  const session: Session = { ...MarketplaceSession, isBrandHintDue: true }
  const baseUrl = await askHostUrl()
  const headers = await loadApiHeaders()
  await loadRemoteSettings(session)
  await loadOperatorInfo(session)
  nameOwner(headers.token, session.operatorNumber)
  session.orderNumber = read(text, await NativeAppChannel.invoke('getOrderNumber'))
  session.notification = await loadNotificationAction()
  closed.throwIfAborted()
  Object.assign(MarketplaceSession, session)
  return { baseUrl, headers, askAgain: askConnection }
}

async function loadApiHeaders(): Promise<TextMap> {
  const headers = readTextMap(await NativeAppChannel.invoke('getApiHeaderData'))
  if (!headers) throw new Error('The host gives no headers')
  return { ...headers, 'Content-Type': 'application/json' }
}

async function loadRemoteSettings(session: Session) {
  try {
    const config = JSON.parse((await askText('flutterRemoteConfig'))!)
    session.brandHintDelay = read(z.int(), config.flutter_filter_deploy_time)
    session.cardViewTime = read(z.int(), config.cv_bs)
    session.cardVisibleShare = read(z.int(), config.bs_v_visible_percentage)
  } catch {
    // The values that it does not hold stay as they were.
  }
}

async function loadOperatorInfo(session: Session) {
  session.operatorName = session.operatorNumber = ''
  try {
    const info = await NativeAppChannel.invoke<Record<string, unknown>>('operatorInfo')
    session.operatorNumber = read(ownText, info.number)
    session.operatorName = read(ownText, info.name)
    session.isBannerView = read(z.boolean(), info.isBannerView)
    session.isListBreaker = read(z.boolean(), info.isListBreaker)
    session.isToggle = read(z.boolean(), info.isToggle)
    read(z.boolean(), info.firstSession)
  } catch (error) {
    console.log(`getOperatorInfo ${error}`)
  }
}

/** Some hosts write "null" where they know nothing. */
const ownText = z.pipe(
  text,
  z.transform((value: string | null) => (value === 'null' ? '' : (value ?? ''))),
)

async function loadNotificationAction(): Promise<NotificationAction | null> {
  try {
    const data = await NativeAppChannel.invoke('getBuySellNotificationData')
    return isMap(data) ? read(NotificationAction, data) : null
  } catch {
    return null
  }
}
