import * as z from 'zod/mini'
import { onForegroundChange } from '../platform/foreground'
import { Preferences } from '../platform/preferences'
import { mapInText } from './hostRequest'
import { storedNames } from './owners'

const KEY = 'payments'
/** By then the services know of a payment themselves. */
const DAY_MS = 24 * 3600_000
/** The host may take so long to show its payment screen. */
const OPENING_MS = 5000

const Payment = z.object({
  kind: z.enum(['visit', 'ticket']),
  /** Of the truck to visit, or of the ticket. Each has one payment at a time. */
  id: z.nullable(z.union([z.number(), z.string()])),
  orderId: z.nullable(z.string()),
  /** What its module goes on with once it is paid, and then takes out. */
  details: z.optional(z.any()),
  /** What the owner reads once it is paid. Taken out when he has. */
  news: z.optional(z.string()),
})
export type Payment = z.infer<typeof Payment>

const KeptPayment = z.extend(Payment, {
  /** What he is known by on this phone. */
  owner: z.array(z.string()),
  begunAt: z.number(),
  /** 'lost' when its result could be that of another screen. */
  state: z.enum(['open', 'lost', 'failed', 'paid']),
  /** He was told to look how it went. */
  isWarned: z.optional(z.boolean()),
})
export type KeptPayment = z.infer<typeof KeptPayment>

/** Nobody knows how it went, and the owner has not been told to look yet. */
export const isUncertain = ({ state, isWarned }: KeptPayment): boolean =>
  !isWarned && (state === 'open' || state === 'lost')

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

  /** Before the host opens its payment screen. The owner finds it again by each of these tokens. */
  async begin(payment: Payment, ...tokens: (string | undefined)[]): Promise<void> {
    openedAt = performance.now()
    const owner = [...new Set((await Promise.all(tokens.map(namesOf))).flat())]
    const { kind, id } = payment
    const isRenewed = isMatch({ kind, id }, owner)
    payments = payments.filter(other => !isRenewed(other) && !isPast(other))
    payments.push({ ...payment, owner, begunAt: Date.now(), state: 'open' })
    await keep()
  },

  /** The latest one with these values; of an order that was tried in two places, the one that is paid. */
  async find(wanted: Partial<Payment>, token?: string): Promise<KeptPayment | undefined> {
    const owner = await namesOf(token)
    const found = payments.filter(isMatch(wanted, owner)).filter(payment => !isPast(payment))
    return found.findLast(({ state }) => state === 'paid') ?? found.at(-1)
  },

  /** The owner is told to look how it went. After that he may pay again. */
  async warn(payment: KeptPayment): Promise<void> {
    payment.isWarned = true
    await keep()
  },

  /** The host's result names no order: it is about the latest payment of its kind. */
  async hear(kind: Payment['kind'], isPaid: boolean): Promise<void> {
    openedAt = -Infinity
    await read()
    const payment = latest(kind)
    if (!payment || !isAwaited(payment) || !isRecent(payment)) return
    payment.state = isPaid ? 'paid' : 'failed'
    await keep()
  },

  /** Gives the details of what is paid, once. */
  async takePaid(wanted: Partial<Payment>, token?: string): Promise<any> {
    const paid = await Payments.find(wanted, token)
    if (paid?.state !== 'paid' || !paid.details) return
    const { details } = paid
    paid.details = undefined
    paid.news = undefined
    await keep()
    return details
  },

  async hasNews(): Promise<boolean> {
    await read()
    return payments.some(isNews)
  },

  /** Gives the news that this owner has not read, once. */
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

const latest = (wanted: Payment['kind']) => payments.findLast(({ kind }) => kind === wanted)
/** After the failure of a visit's payment, his bank may still let it through. */
const isAwaited = ({ kind, state }: KeptPayment) =>
  state === 'open' || (kind === 'visit' && state === 'failed')

async function namesOf(token?: string): Promise<string[]> {
  await read()
  return storedNames(token)
}

const read = () => (reading ??= readPayments())

async function readPayments(): Promise<void> {
  onForegroundChange(followOwner)
  const { value } = await Preferences.get({ key: KEY }).catch(() => ({ value: null }))
  const stored = [mapInText(value).payments].flat()
  payments = stored.flatMap(payment => z.safeParse(KeptPayment, payment).data ?? [])
}

/** The owner can also pay when his phone stores nothing. */
async function keep(): Promise<void> {
  const value = JSON.stringify({ payments })
  const stored = Preferences.set({ key: KEY, value }).catch(reportError)
  await Promise.all([stored, ...[...listeners].map(listener => listener())])
}

/**
 * An owner who leaves the app again has opened another screen of the host. Its result can't be told from
 * that of a ticket's payment.
 */
function followOwner(isBack: boolean): void {
  if (isBack) openedAt = -Infinity
  const payment = isBack || Payments.isOpening() ? undefined : latest('ticket')
  if (payment?.state !== 'open') return
  payment.state = 'lost'
  void keep()
}
