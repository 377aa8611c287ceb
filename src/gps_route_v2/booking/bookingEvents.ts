/*
 * Gives the booking's screens one named function for each event they report, so that categories
 * and event names are written in one place. The functions add the form's common fields and pass
 * the event on to the analytics; they keep no state.
 */
import { TrackingAnalytics } from '../trackingAnalytics'

/**
 * Taken off their object, these are called without a receiver and must not rely on "this".
 */
const { trackClick, trackView, trackScreenView } = TrackingAnalytics

const FORM = { screen: 'escalation_form', vehicleId: '0' }
const FIELDS = 'details_form'

const click = (category: string, name: string, pairs?: Record<string, unknown>) =>
  trackClick(category, name, { ...FORM, pairs })

export const bookingEvents = {
  formShown: () => trackScreenView(FORM.screen, FORM),
  next: () => click('bottom_nav', 'next_btn'),
  // A day without a date is reported as the text "null".
  day: (epochSeconds: number | null) =>
    click(FIELDS, 'select_date', { input_name: String(epochSeconds) }),
  time: (hour: number | null) => click(FIELDS, 'select_time', { input_name: String(hour) }),
  stateField: () => click(FIELDS, 'select_state'),
  state: (name: string | null) =>
    click('select_state_pop_up', 'select_state', { state_name: name }),
  cityField: () => click(FIELDS, 'select_city'),
  city: (name: string | null) => click('select_city_pop_up', 'select_city', { city_name: name }),
  addressField: () => click(FIELDS, 'address_field'),
  contacts: () => click(FIELDS, 'add_from_contacts_btn'),

  summaryShown: () => trackView('payment_summary_pop_up', 'payment_summary_pop_up', FORM),
  pay: () => click('payment_summary_pop_up', 'pay_btn'),
  submit: () => click('payment_summary_pop_up', 'submit_btn'),
  unavailableShown: () => trackView('vehicle_na_pop_up', 'vehicle_na_pop_up', FORM),
  unavailableRead: () => click('vehicle_na_pop_up', 'okay_btn'),
  // An order without a ticket is reported as entity "0" here, but as an empty text by raisedRead.
  raised: (ticketId: number | null) =>
    trackView('ticket_created_pop_up', 'ticket_created_pop_up', {
      ...FORM,
      entity: String(ticketId ?? 0),
    }),
  raisedRead: (ticketId: number | null) =>
    trackClick('ticket_created_pop_up', 'ticket_status_btn', {
      ...FORM,
      entity: ticketId?.toString() ?? '',
    }),
}
