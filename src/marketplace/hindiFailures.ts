/*
 * Supplies the Hindi wording for failures, which marketplaceMain passes to sayFailuresAs before it
 * loads the session, so that a failure there can already use it.
 */
import type { FailureWords } from '../widgets/failureWords'

export const hindiFailures: FailureWords = {
  retry: 'फिर से कोशिश करें',
  failed: 'कुछ गड़बड़ हो गई!',
  offline: 'आप ऑफ़लाइन हैं। कृपया अपना इंटरनेट कनेक्शन देखें।',
  silent: 'कोई जवाब नहीं मिला। कृपया फिर से कोशिश करें।',
  outdated: 'लिस्ट दोबारा लोड नहीं हो सकी।',
  maybeDone: 'कोई जवाब नहीं मिला, पर काम शायद हो गया है। दोबारा करने से पहले कृपया देख लें।',
  noDialler: 'फ़ोन इस नंबर पर कॉल नहीं कर सका:',
  noNumber: 'कॉल करने के लिए कोई नंबर नहीं है',
}
