import { GpsHostBridge } from '../../core/gpsHostBridge'
import { learnOwner } from '../../core/owners'
import { Payments } from '../../core/payments'
import type { Owner } from '../../core/rest/restClient'
import { CallFailure } from '../../toolkit/requestHolder'
import { EscalationRepository } from '../api/escalationRepository'
import type { EscalationOrderRequest, EscalationOrderResult } from '../api/escalations'
import { currentOwner } from '../api/trackingRepository'
import { launchContext } from '../launchContext'

type PlacedOrder = {
  owner: Owner
  /** All that it was made of. */
  visit: string
  answer: Promise<EscalationOrderResult>
  order?: EscalationOrderResult
}

/** Here orders wait for their payment, whatever the owner closes. */
let orders: PlacedOrder[] = []

/** The same visit at the same price is ordered once, however often its payment is tried. */
export function orderVisit(
  request: EscalationOrderRequest,
  price: number,
): Promise<EscalationOrderResult> {
  const owner = currentOwner().known
  const visit = JSON.stringify([launchContext().vId, request, price])
  const known = orders.find(order => order.visit === visit && order.owner.isSame(owner))
  if (known) return known.answer
  const placed: PlacedOrder = { owner, visit, answer: place(visit, request, price) }
  orders.push(placed)
  placed.answer.then(
    order => {
      placed.order = order
    },
    () => {
      orders = orders.filter(order => order !== placed)
    },
  )
  return placed.answer
}

async function place(visit: string, request: EscalationOrderRequest, price: number) {
  const begun = await visitPayment()
  if (begun?.state !== 'paid' && begun?.details?.visit === visit) return begun.details.order
  const order = await EscalationRepository.createOrder({ ...request, time: Date.now() })
  if (order && (order.orderId || price <= 0)) return order
  throw new CallFailure('The answer names no order')
}

/** Once it is settled, the next visit is a new one. */
export function forgetOrder(settled: EscalationOrderResult): void {
  orders = orders.filter(({ order }) => order !== settled)
}

/** Leads the owner to the host's payment screen. */
export async function payVisit(order: EscalationOrderResult, amount: number): Promise<void> {
  const visit = orders.find(placed => placed.order === order)?.visit
  const orderId = String(order.orderId)
  const news = 'Payment received. Your installer visit is booked.'
  const payment = { ...visitOfTruck(), orderId, details: { visit, order }, news }
  await Payments.begin(payment, token(), currentOwner().token)
  await GpsHostBridge.openPaymentGateway({ entityId: [orderId], entityType: 'OMS_ORDER', amount })
}

/** The owner may have paid for it on its ticket. */
export const isPaidFor = async ({ orderId }: EscalationOrderResult): Promise<boolean> =>
  (await Payments.find({ orderId: String(orderId) }, token()))?.state === 'paid'

/** The latest payment for a visit to this truck. */
export const visitPayment = () => Payments.find(visitOfTruck(), token())

/** Gives each visit to this truck that has been paid, also before the page was loaded. */
export function onVisitPaid(confirm: (order: EscalationOrderResult) => void): () => void {
  const look = async () => {
    const paid = isOpen && (await Payments.takePaid(visitOfTruck(), token()))
    if (paid?.order) confirm(paid.order)
  }
  let isOpen = true
  void look()
  void learnOwner(token()).then(look) // his token may be a new one
  const stop = Payments.listen(look)
  return () => {
    isOpen = false
    stop()
  }
}

const visitOfTruck = () => ({ kind: 'visit', id: launchContext().vId }) as const
const token = () => currentOwner().known.token
