/*
 * Holds the analytics events of the ticket screens in one place. The functions go through track,
 * which adds the 'help_ticket' argument that they share. The constants above them supply the
 * category, and for cards and sheets the ticket as well.
 */
import { type EventDetails, GenericAnalyticsTracker } from '../core/analytics'

type TicketId = string | null

const track = (name: string, details?: EventDetails) =>
  GenericAnalyticsTracker.trackEvent(name, 'help_ticket', details)

const topNav = { category: 'top_nav' }
const languagePopup = { category: 'help_language_popup' }
/**
 * Takes the category first, so that onCard and onSheet differ in nothing else: onCard('42') gives
 * the category 'ticket_card' and the entity 'ticket_id:42'. A null or empty id gives the entity ''
 * rather than 'ticket_id:null'.
 */
const onTicket = (category: string) => (ticketId: TicketId) => ({
  category,
  entity: ticketId ? `ticket_id:${ticketId}` : '',
})
const onCard = onTicket('ticket_card')
const onSheet = onTicket('ticket_detail_popup')

/**
 * None of these functions uses "this", so the tabs of TicketStatusScreen can hold them as bare
 * references. TicketSearchField passes trackSearchClick as a click handler; having no parameters,
 * it drops the event it is given.
 */
export const ServerEventTracker = {
  trackTicketStatusView: () => track('screen_view', { action: 'view' }),
  trackBackClick: () => track('back_btn', topNav),
  trackLanguageButton: () => track('language_btn', topNav),
  trackSearchClick: () => track('help_search', topNav),
  trackAllTab: () => track('ticket_all_tab', topNav),
  trackFastagTab: () => track('ticket_fastag_tab', topNav),
  trackGpsTab: () => track('ticket_gps_tab', topNav),
  trackCallClick: () => track('call_btn'),
  trackChatClick: () => track('chat_btn'),

  trackLanguagePopupView: () => track('ticket_lang', { ...languagePopup, action: 'view' }),
  trackLanguageSubmit: (language: string) =>
    track('submit_btn', { ...languagePopup, pairs: { language } }),

  trackTicketCardClick: (id: TicketId) => track('help_ticket_card', onCard(id)),
  trackUploadDocument: (id: TicketId) => track('upload_document', onCard(id)),
  trackCallUs: (id: TicketId) => track('call_us', onCard(id)),
  trackCallInstaller: (id: TicketId) => track('call_installer', onCard(id)),
  trackGenerateOtp: (id: TicketId) => track('generate_otp', onCard(id)),
  trackPayClick: (id: TicketId) => track('pay_rs', onCard(id)),
  trackViewTransactions: (id: TicketId) => track('view_transactions', onCard(id)),

  trackTicketDetailView: (id: TicketId) =>
    track('ticket_detail', { ...onSheet(id), action: 'view' }),
  /** Goes under the category of the other sheet. */
  trackTicketDetailClose: () => track('cross_btn', languagePopup),
  trackTicketFeedback: (id: TicketId, feedback: string) =>
    track('ticket_feedback', { ...onSheet(id), pairs: { feedback } }),
}
