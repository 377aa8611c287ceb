import { useEffect, useState } from 'react'
import { isUncertain, Payments } from '../../core/payments'
import { usePage } from '../../toolkit/navigator'
import { showSnackBar } from '../../widgets/snackBar'
import { currentOwner } from '../api/ticketService'
import { useRefreshHelp } from '../useRefreshHelp'

/** What a ticket asks to pay for. */
type TicketOrder = { tId: string | null; orderId?: string | null }

/**
 * Gives what opens the host's payment screen with `open`. While nobody knows how the last try went, the
 * owner first sees his tickets as they are now.
 */
export function useTicketPayment() {
  const page = usePage()
  const refresh = useRefreshHelp()
  return async (order: TicketOrder, open: () => unknown): Promise<void> => {
    if (Payments.isOpening()) return
    const begun = await paymentOf(order)
    const isPaid = begun?.state === 'paid'
    const warns = begun && isUncertain(begun)
    if (!isPaid && !warns) {
      const { tId: id, orderId } = order
      const payment = { kind: 'ticket', id, orderId: orderId || null, news: PAID } as const
      await Payments.begin(payment, token(), currentOwner().token)
      return void open()
    }
    if (warns) await Payments.warn(begun)
    showSnackBar(isPaid ? PAID : IN_DOUBT)
    if (page.route.sheet) page.close()
    refresh()
  }
}

export type PayForTicket = ReturnType<typeof useTicketPayment>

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

const token = () => currentOwner().known.token
