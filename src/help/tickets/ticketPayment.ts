import { useEffect, useState } from 'react'
import { Payments } from '../../core/payments'
import { showSnackBar } from '../../widgets/snackBar'
import { ticketSession } from '../api/ticketService'

/** What a ticket asks to pay for. */
type TicketOrder = { tId: string | null; orderId?: string | null }

/** Opens the host's payment screen. While nobody knows how the last try went, `look` comes first. */
export async function payForTicket(
  order: TicketOrder,
  open: () => unknown,
  look: () => void,
): Promise<void> {
  if (Payments.isOpening()) return
  const begun = await paymentOf(order)
  if (!begun || begun.state === 'failed') {
    const { tId: id, orderId = null } = order
    await Payments.begin({ kind: 'ticket', id, orderId, news: PAID }, token())
    return void open()
  }
  if (begun.state === 'open') await Payments.allowAgain(begun)
  showSnackBar(begun.state === 'paid' ? PAID : IN_DOUBT)
  look()
}

const PAID = 'Payment received for your ticket'
const IN_DOUBT = 'You may already have paid. Please look at your ticket before you pay again.'

/** The service may still ask for what has just been paid. */
export function useIsPaid({ tId, orderId }: TicketOrder): boolean {
  const [isPaid, setPaid] = useState(false)
  useEffect(() => {
    const look = async () => setPaid((await paymentOf({ tId, orderId }))?.state === 'paid')
    void look()
    return Payments.listen(look)
  }, [tId, orderId])
  return isPaid
}

/** The latest one for this order, which may be that of a visit. */
const paymentOf = ({ tId: id, orderId }: TicketOrder) =>
  Payments.find(orderId ? { orderId } : { kind: 'ticket', id, orderId: null }, token())

const token = () => ticketSession().connection.headers.token
