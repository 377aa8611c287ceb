/** What a build sets through its environment (see the README). */
const set = import.meta.env

export const settings = {
  /** Where crash reports go; without it nothing is sent. */
  crashReports: set.VITE_CRASH_REPORTS ?? '',
  /** Serves the calls of a module whose host names no other address. */
  restHost: set.VITE_REST_HOST ?? '',
  /** Sent when the host gives no headers; without it no "token" header goes out. */
  fallbackToken: set.VITE_FALLBACK_TOKEN ?? '',
  /** Where pictures and animations of some screens come from. */
  staticContentHost: set.VITE_STATIC_CONTENT_HOST ?? '',
  /** The web address, without a "/" at its end, that shared tracking links begin with. */
  shareLinkHost: set.VITE_SHARE_LINK_HOST ?? '',
  /** Ten digits that the owner can call; without them he reaches support by chat only. */
  supportNumber: set.VITE_SUPPORT_NUMBER ?? '',
  /** Opened where the host says unreadable things of what help is for. */
  fallbackTicketId: set.VITE_FALLBACK_TICKET_ID ?? '1921446',
}
