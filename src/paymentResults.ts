import { listenActivityResult, overhearActivityResults } from './core/hostMessageRouter'
import type { Payment } from './core/payments'

export type PaymentResult = { kind: Payment['kind']; isPaid: boolean }

/** By then the first screen has what it needs. */
const NEWS_MS = 3000

/** Results that wait for the script of `paymentNews`. */
const heard: PaymentResult[] = []

/**
 * Hears how payments went, whichever module is open: Android may have ended the page that knew of them.
 * Each time one opens, its owner may be the one who has not learnt of his payment yet.
 */
export function listenForPayments(): void {
  listenActivityResult(result => hear({ kind: 'visit', isPaid: result === true }))
  overhearActivityResults(({ success }) => void hear({ kind: 'ticket', isPaid: success }))
  const onPage = () => setTimeout(tellNews, NEWS_MS)
  new MutationObserver(onPage).observe(document.getElementById('app')!, { childList: true })
}

function hear(result: PaymentResult): Promise<void> {
  heard.push(result)
  return tellNews()
}

async function tellNews(): Promise<void> {
  const news = await import('./paymentNews').catch(() => undefined) // the next page asks again
  await news?.tellPaymentNews(heard.splice(0))
}
