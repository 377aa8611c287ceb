import { askToken } from './core/owners'
import { Payments } from './core/payments'
import type { PaymentResult } from './paymentResults'
import { inFront } from './platform/foreground'
import { showSnackBar } from './widgets/snackBar'

/** Tells the owner what has arrived, once he sees a module. Who has signed in meanwhile learns nothing. */
export async function tellPaymentNews(results: PaymentResult[]): Promise<void> {
  for (const { kind, isPaid } of results) await Payments.hear(kind, isPaid)
  if (await Payments.hasNews()) void showNews()
}

async function showNews() {
  await inFront()
  const token = await askToken()
  if (!document.querySelector('#app > *')) return // he has left meanwhile
  const news = await Payments.takeNews(token)
  if (news.length > 0) showSnackBar(news.join(' '))
}
