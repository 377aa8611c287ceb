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
  /** What its module goes on with. */
  order: any
  /** What the owner reads once it has arrived. Left out when he has. */
  news?: string
}

export type KeptPayment = Payment & {
  /** What he is known by on this phone. */
  owner: string[]
  begunAt: number
  /** 'open' while nobody knows how it went. After 'failed' he may pay again. */
  state: 'open' | 'failed' | 'paid'
  /** The host's result names no order: it is about the one that was paid for last. */
  isAwaited: boolean
}

let reading: Promise<KeptPayment[]> | undefined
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
    const owner = await storedNames(token)
    const others = (await kept()).filter(other => !isSame(other, payment, owner))
    for (const other of others) other.isAwaited = false
    await keep([
      ...others,
      { ...payment, owner, begunAt: Date.now(), state: 'open', isAwaited: true },
    ])
  },

  async find({ kind, id }: Pick<Payment, 'kind' | 'id'>, token?: string) {
    const owner = await storedNames(token)
    return (await kept()).find(payment => isSame(payment, { kind, id }, owner))
  },

  /** The owner knows by himself how it went. */
  async allowAgain(payment: KeptPayment): Promise<void> {
    payment.state = 'failed'
    await keep(await kept())
  },

  async hear(kind: Payment['kind'], isPaid: boolean): Promise<void> {
    openedAt = -Infinity
    const payment = (await kept()).find(payment => payment.isAwaited && payment.kind === kind)
    if (!payment || !isRecent(payment)) return
    payment.state = isPaid ? 'paid' : 'failed'
    payment.isAwaited = kind === 'visit' && !isPaid // his bank may take longer
    await keep(await kept())
  },

  /** For the screen that goes on with what is paid. */
  async takePaid(wanted: Pick<Payment, 'kind' | 'id'>, token?: string) {
    const owner = await storedNames(token)
    const all = await kept()
    const paid = all.find(payment => payment.state === 'paid' && isSame(payment, wanted, owner))
    if (paid) await keep(all.filter(payment => payment !== paid))
    return paid
  },

  hasNews: async (): Promise<boolean> => (await kept()).some(isNews),

  /** What this owner has yet to learn. */
  async takeNews(token?: string): Promise<string[]> {
    const owner = await storedNames(token)
    const all = await kept()
    const found = all.filter(payment => isNews(payment) && isOf(payment, owner))
    const texts = found.map(({ news }) => news!)
    for (const payment of found) payment.news = undefined
    if (texts.length > 0) await keep(all)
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

const isSame = (one: KeptPayment, { kind, id }: Pick<Payment, 'kind' | 'id'>, owner: string[]) =>
  one.kind === kind && one.id === id && isOf(one, owner)

const isNews = ({ state, news }: KeptPayment) => state === 'paid' && Boolean(news)
const isRecent = ({ begunAt }: KeptPayment) => Date.now() - begunAt < DAY_MS

/** From now on the page knows them by itself. */
const kept = () => (reading ??= readKept())

async function readKept(): Promise<KeptPayment[]> {
  onForegroundChange(followOwner)
  const { value } = await Preferences.get({ key: KEY }).catch(() => ({ value: null }))
  const { payments = [] } = mapInText(value) as { payments?: KeptPayment[] }
  return payments.filter(payment => payment.state !== 'paid' || payment.news || isRecent(payment))
}

/** Who leaves the app once more opens another screen of the host: its result comes as a ticket's does. */
async function followOwner(isBack: boolean) {
  if (isBack) openedAt = -Infinity
  if (isBack || Payments.isOpening()) return
  for (const payment of await kept()) payment.isAwaited &&= payment.kind === 'visit'
  await keep(await kept())
}

/** A phone that can't keep them must not keep the owner from paying. */
async function keep(payments: KeptPayment[]): Promise<void> {
  reading = Promise.resolve(payments)
  const value = JSON.stringify({ payments })
  const stored = Preferences.set({ key: KEY, value }).catch(reportError)
  await Promise.all([stored, ...[...listeners].map(listener => listener())])
}
