import type { Session } from '../../core/rest/restClient'
import { CallFailure } from '../../toolkit/requestHolder'
import { EscalationRepository } from '../api/escalationRepository'
import type { EscalationOrderRequest, EscalationOrderResult } from '../api/escalations'
import { ownerSession } from '../api/trackingRepository'
import { launchContext } from '../launchContext'

type PlacedOrder = {
  owner: Session
  /** All that it was made of. */
  visit: string
  answer: Promise<EscalationOrderResult>
}

/** Here orders wait for their payment, whatever the owner closes. */
let orders: PlacedOrder[] = []

/** The same visit at the same price is ordered once, however often its payment is tried. */
export function orderVisit(
  request: EscalationOrderRequest,
  price: number,
): Promise<EscalationOrderResult> {
  const owner = ownerSession()
  const visit = JSON.stringify([launchContext().vId, request, price])
  const known = orders.find(order => order.visit === visit && order.owner.isSameOwnerAs(owner))
  if (known) return known.answer
  const payable = (order: EscalationOrderResult | null) => {
    if (order && (order.orderId || price <= 0)) return order
    throw new CallFailure('The answer names no order')
  }
  const answer = EscalationRepository.createOrder({ ...request, time: Date.now() }).then(payable)
  orders.push({ owner, visit, answer })
  answer.catch(() => forget(answer))
  return answer
}

/** Once it is settled, the next visit is a new one. */
export function forgetOrder(settled: EscalationOrderResult): void {
  for (const { answer } of orders)
    answer.then(
      order => order === settled && forget(answer),
      () => {},
    )
}

function forget(answer: PlacedOrder['answer']): void {
  orders = orders.filter(order => order.answer !== answer)
}
