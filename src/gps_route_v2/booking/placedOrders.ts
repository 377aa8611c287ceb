import { askOwnNumber, ownerBy } from '../../core/hostMethods'
import { CallFailure } from '../../toolkit/requestHolder'
import { EscalationRepository } from '../api/escalationRepository'
import type { EscalationOrderRequest, EscalationOrderResult } from '../api/escalations'
import { launchContext } from '../launchContext'

/** Orders by their owner and all that they were made of. Here they wait for their payment, whatever the owner closes. */
const orders = new Map<string, Promise<EscalationOrderResult>>()

/** The same visit at the same price is ordered once, however often its payment is tried. */
export async function orderVisit(
  visit: EscalationOrderRequest,
  price: number,
): Promise<EscalationOrderResult> {
  const { headerMap, vId } = launchContext()
  const owner = await ownerBy(await askOwnNumber(), headerMap.token)
  const key = JSON.stringify([owner, vId, visit, price])
  const known = orders.get(key)
  if (known) return known
  const payable = (order: EscalationOrderResult | null) => {
    if (order && (order.orderId || price <= 0)) return order
    throw new CallFailure('The answer names no order')
  }
  const order = EscalationRepository.createOrder({ ...visit, time: Date.now() }).then(payable)
  orders.set(key, order)
  order.catch(({ late }: { late?: Promise<EscalationOrderResult | null> }) => {
    orders.delete(key)
    late?.then(payable).then(
      order => orders.set(key, Promise.resolve(order)),
      () => {},
    )
  })
  return order
}

/** Once it is settled, the next visit is a new one. */
export function forgetOrder(settled: EscalationOrderResult): void {
  for (const [key, order] of orders)
    order.then(
      known => known === settled && orders.delete(key),
      () => {},
    )
}
