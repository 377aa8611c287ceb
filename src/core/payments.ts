import { onForegroundChange } from '../platform/foreground'
import { Preferences } from '../platform/preferences'
import { mapInText } from './hostRequest'
import { storedNames } from './owners'

const KEY = 'payments'
/** By then the services know of a payment themselves. */
const DAY_MS = 24 * 3600_000
/** The host may take so long to show its payment screen. */
const OPENING_MS = 5000

export type Payment = {
  kind: 'visit' | 'ticket'
  /** Of the truck to visit, or of the ticket. Each has one payment at a time. */
  id: number | string | null
  orderId: string | null
  /** What its module goes on with. */
  details?: any
  /** What the owner reads once it has arrived. Left out when he has. */
  news?: string
}

export type KeptPayment = Payment & {
  /** What he is known by on this phone. */
  owner: string[]
  begunAt: number
  /** 'open' while nobody knows how it went. After 'failed' he may pay again. */
  state: 'open' | 'failed' | 'paid'
  /** Its module has gone on with it. */
  isTaken?: boolean
  /** The host's result names no order: it is about the one that was paid for last. */
  isAwaited: boolean
}

/** What this phone keeps, once it has been read. */
let payments: KeptPayment[] = []
let reading: Promise<void> | undefined
let openedAt = -Infinity
const listeners = new Set<() => unknown>()

/**
 * What the owner pays for on a screen of the host. It is kept on the phone: Android may end the page
 * meanwhile, or another owner be signed in when the result comes.
 */
export const Payments = {
  /** A second tap must not open the payment screen twice. */
  isOpening: () => performance.now() - openedAt < OPENING_MS,

  /** Before the host opens its payment screen. */
  async begin(payment: Payment, token?: string): Promise<void> {
    openedAt = performance.now()
    const owner = await namesOf(token)
    const before = awaited(payment.kind)
    if (before) before.isAwaited = false
    const { kind, id } = payment
    const isRenewed = isMatch({ kind, id }, owner)
    payments = payments.filter(other => !isRenewed(other) && !isPast(other))
    payments.push({ ...payment, owner, begunAt: Date.now(), state: 'open', isAwaited: true })
    await keep()
  },

  /** The latest one that is as wanted. */
  async find(wanted: Partial<Payment>, token?: string): Promise<KeptPayment | undefined> {
    const owner = await namesOf(token)
    const found = payments.findLast(isMatch(wanted, owner))
    return found && !isPast(found) ? found : undefined
  },

  /** The owner knows by himself how it went. */
  async allowAgain(payment: KeptPayment): Promise<void> {
    payment.state = 'failed'
    await keep()
  },

  async hear(kind: Payment['kind'], isPaid: boolean): Promise<void> {
    openedAt = -Infinity
    await read()
    const payment = awaited(kind)
    if (!payment || !isRecent(payment)) return
    payment.state = isPaid ? 'paid' : 'failed'
    payment.isAwaited = kind === 'visit' && !isPaid // his bank may take longer
    await keep()
  },

  /** For the screen that goes on with what is paid. */
  async takePaid(wanted: Partial<Payment>, token?: string): Promise<KeptPayment | undefined> {
    const paid = await Payments.find(wanted, token)
    if (paid?.state !== 'paid' || paid.isTaken) return
    paid.isTaken = true
    paid.news = undefined
    await keep()
    return paid
  },

  async hasNews(): Promise<boolean> {
    await read()
    return payments.some(isNews)
  },

  /** What this owner has yet to learn. */
  async takeNews(token?: string): Promise<string[]> {
    const owner = await namesOf(token)
    const found = payments.filter(payment => isNews(payment) && isOf(payment, owner))
    if (found.length === 0) return []
    const texts = found.map(({ news }) => news!)
    for (const payment of found) payment.news = undefined
    await keep()
    return texts
  },

  /** Hears of every change. */
  listen(listener: () => unknown): () => void {
    listeners.add(listener)
    return () => void listeners.delete(listener)
  },
}

const isOf = (payment: KeptPayment, owner: string[]) =>
  payment.owner.some(name => owner.includes(name))

const isMatch = (wanted: Partial<Payment>, owner: string[]) => (payment: KeptPayment) =>
  isOf(payment, owner) &&
  Object.entries(wanted).every(([name, value]) => payment[name as keyof Payment] === value)

const isNews = ({ state, news }: KeptPayment) => state === 'paid' && Boolean(news)
const isRecent = ({ begunAt }: KeptPayment) => Date.now() - begunAt < DAY_MS
const isPast = (payment: KeptPayment) =>
  payment.state === 'paid' && !payment.news && !isRecent(payment)

const awaited = (wanted: Payment['kind']) =>
  payments.find(({ kind, isAwaited }) => isAwaited && kind === wanted)

async function namesOf(token?: string): Promise<string[]> {
  await read()
  return storedNames(token)
}

const read = () => (reading ??= readPayments())

async function readPayments(): Promise<void> {
  onForegroundChange(followOwner)
  const { value } = await Preferences.get({ key: KEY }).catch(() => ({ value: null }))
  payments = (mapInText(value).payments ?? []) as KeptPayment[]
}

/** A phone that can't keep them must not keep the owner from paying. */
async function keep(): Promise<void> {
  const value = JSON.stringify({ payments })
  const stored = Preferences.set({ key: KEY, value }).catch(reportError)
  await Promise.all([stored, ...[...listeners].map(listener => listener())])
}

/** Who leaves the app once more opens another screen of the host: its result comes as a ticket's does. */
function followOwner(isBack: boolean): void {
  if (isBack) openedAt = -Infinity
  const payment = isBack || Payments.isOpening() ? undefined : awaited('ticket')
  if (!payment) return
  payment.isAwaited = false
  void keep()
}
