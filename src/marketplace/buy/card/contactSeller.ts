/*
 * Opens WhatsApp with a ready greeting to the seller; any result but 'opened' shows a toast that
 * suggests calling him.
 */
import { openWhatsApp } from '../../../platform/links'
import { ToastService } from '../../../widgets/toastService'

const greeting =
  'नमस्कार सर 🙏🏻 आपकी गाड़ी मुझे पसंद आई। क्या गाड़ी बिक्री के लिए अभी उपलब्ध है? मैं इसे खरीदने में इच्छुक हूं।'

export async function chatWithSeller(phone: string): Promise<void> {
  if ((await openWhatsApp(greeting, phone)) !== 'opened')
    ToastService.show('WhatsApp नहीं खुल सका। कृपया विक्रेता को कॉल करें।')
}
