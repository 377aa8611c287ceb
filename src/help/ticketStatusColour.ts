/**
 * Gives a ticket's status its colour: green for resolved, red for three others, amber for the
 * rest, null included.
 */
const colours = new Map<string | null | undefined, string>([
  ['RESOLVED', '#248e28'],
  ['TICKET_NOT_RESOLVED', '#d33636'],
  ['TICKET_ON_HOLD', '#d33636'],
  ['TICKET_DOC_MISSING', '#d33636'],
])

/** Amber while something is under way. */
export const ticketStatusColour = (status: string | null | undefined): string =>
  colours.get(status) ?? '#bf9636'
