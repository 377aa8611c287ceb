/*
 * Makes the sample tickets out of written rows and the trucks of the fleet. sampleTickets counts
 * through the indexes, and ticketOf derives the row, the truck, the ids and the day from each
 * index, so a ticket differs between runs only by its dates. Every call builds new ticket objects,
 * so one desk can change its tickets without changing those of another.
 */
import { addDays, format } from 'date-fns'
import { trucks } from '../tracking/fleet'

/** A ticket as the service tells it. */
export type Ticket = ReturnType<typeof ticketOf>
export type Service = 'FASTAG' | 'GPS'

/**
 * The keys are the codes that go out as statusEnum; the values are the texts that go out as
 * status.
 */
const statuses = {
  NEW: 'Ticket raised',
  IN_PROGRESS: 'In progress',
  TICKET_DOC_MISSING: 'Documents missing',
  TICKET_DOC_UPLOADED: 'Documents uploaded',
  TICKET_DOC_UNDER_VERIFICATION: 'Documents under verification',
  TICKET_ON_HOLD: 'On hold',
  TICKET_NOT_RESOLVED: 'Not resolved',
  RESOLVED: 'Resolved',
}

/**
 * `at` names what the button does and `ad` carries its text and data. Amounts are in paisa, a
 * hundredth of a rupee, so 49_900 must agree with the ₹499 in the text.
 */
const actions = {
  upload: {
    at: 'doc_upload',
    ad: { btn_txt: 'Upload documents', docUploadEntityType: 'VEHICLE', entityType: 'RC' },
  },
  callUs: { at: 'call_to', ad: { btn_txt: 'Call us', mobile_number: '9000012345' } },
  callInstaller: {
    at: 'call_installer',
    ad: { btn_txt: 'Call installer', mobile_number: '9000077001' },
  },
  otp: { at: 'generate_otp', ad: { btn_txt: 'Get OTP' } },
  pay: {
    at: 'OPEN_PAYMENT_GATEWAY',
    ad: { btn_txt: 'Pay ₹499', orderId: '880041', amtInPaisa: 49_900 },
  },
  transactions: {
    at: 'OPEN_ORDER_TRANSACTION_DETAIL_PAGE',
    ad: { btn_txt: 'View transactions', orderId: '880017' },
  },
  waiting: { at: 'doc_upload', ad: { btn_txt: 'Upload documents', isDisabled: true } },
  payInSheet: {
    at: 'OPEN_PAYMENT_GATEWAY',
    ad: { btn_txt: 'Pay ₹1,200', orderId: '880052', amtInPaisa: 120_000, showButtonOnPopUp: true },
  },
}

/**
 * The members go by position, so a row with a question but no action needs undefined in the fifth
 * place.
 */
type TicketRow = [
  service: Service,
  issue: string,
  status: keyof typeof statuses,
  remarks: string,
  action?: keyof typeof actions,
  question?: string,
]

/** The newest first. */
const rows: TicketRow[] = [
  ['GPS', 'Installer visit', 'IN_PROGRESS', 'Pay for the visit to confirm it.', 'pay'],
  [
    'FASTAG',
    'Tag is blocked',
    'TICKET_DOC_MISSING',
    'We need the registration certificate of this truck to unblock its tag.',
    'upload',
  ],
  [
    'GPS',
    'GPS shows no information',
    'RESOLVED',
    'The device had lost its power. The installer has connected it again.',
    undefined,
    'Is your issue resolved?',
  ],
  [
    'GPS',
    'Wire is cut',
    'IN_PROGRESS',
    'The installer Mahesh comes today between 3 and 6. You can call him on 90000 77001.',
    'callInstaller',
  ],
  [
    'FASTAG',
    'Move the balance to a new tag',
    'IN_PROGRESS',
    'Tell the executive the OTP that you get here.',
    'otp',
  ],
  [
    'FASTAG',
    'Toll was charged twice',
    'TICKET_DOC_UNDER_VERIFICATION',
    'The bank checks both charges of 02-03-2026. That takes up to 7 days.',
    'transactions',
  ],
  [
    'FASTAG',
    'Recharge has not arrived',
    'TICKET_NOT_RESOLVED',
    'We could not reach you. Please call 9000012345 or 022-40012345.',
    'callUs',
  ],
  ['FASTAG', 'Change the vehicle class', 'TICKET_DOC_UPLOADED', 'We look at them.', 'waiting'],
  ['GPS', 'Device was lost', 'TICKET_ON_HOLD', 'A new device costs ₹1,200.', 'payInSheet'],
  [
    'FASTAG',
    'Tag is damaged',
    'RESOLVED',
    'The new tag was delivered.',
    undefined,
    'Is your issue resolved?',
  ],
  ['GPS', 'Siren does not sound', 'NEW', 'We will call you within a day.'],
  [
    'GPS',
    'Engine lock does not work',
    'RESOLVED',
    'The relay was replaced.',
    undefined,
    'Are you happy with the installer?',
  ],
]

/** The same again for other trucks. */
const AMOUNT = 26
/**
 * Ids count down from here, so that the newest ticket has the highest: index 0 gets 1921460 and
 * index 25 gets 1921435. The host names one of these tickets by its id, so a change here or of
 * AMOUNT must keep that id within the range.
 */
const NEWEST_ID = 1_921_460

export const sampleTickets = () => Array.from({ length: AMOUNT }, (_, i) => ticketOf(i))

function ticketOf(i: number) {
  // The remainder starts each list again when it runs out: index 12 takes the first row once more,
  // but usually with another truck if the lists differ in length. The `!` needs both lists to have
  // entries.
  const [service, issue, status, remarks, action, question] = rows[i % rows.length]!
  const truck = trucks[i % trucks.length]!
  const tId = String(NEWEST_ID - i)
  // Four tickets share a day, beginning two days ahead: indexes 0 to 3 get the day after tomorrow,
  // 4 to 7 tomorrow, and index 25 four days ago.
  const day = format(addDays(new Date(), 2 - Math.floor(i / 4)), 'd MMM yyyy')
  const isResolved = status === 'RESOLVED'
  // The Ticket type is inferred from this object. The cast widens statusEnum to string, and the
  // null cases let HelpDesk clear reviewTxt and `am` once the owner has dealt with them.
  return {
    service,
    vNum: truck.number,
    vId: truck.id,
    issue,
    status: statuses[status],
    statusEnum: status as string,
    escId: 300_000 + i,
    tId,
    tat: isResolved ? `Resolved on ${day}` : `Resolve by ${day}`,
    tat_head: isResolved ? 'Resolved on' : 'Will be resolved by',
    tat_value: day,
    reviewTxt: question ?? null,
    remarks,
    imgUrl: `/static-content/help/${service === 'GPS' ? 'satellite' : 'tag'}.png`,
    sType: service,
    am: action ? actionOf(action, i) : null,
    title: issue,
    subTitle: i % 5 === 4 ? null : truck.number,
  }
}

/** Each ticket has an order of its own. */
function actionOf(name: keyof typeof actions, i: number) {
  // Order ids move on by 100 for each index: 'pay' at index 12 turns 880041 into 881241, again as
  // a string. An action without an order hands out the shared `ad` of `actions` itself, so its
  // fields must not be changed through a ticket.
  const { at, ad } = actions[name]
  return { at, ad: 'orderId' in ad ? { ...ad, orderId: String(+ad.orderId + i * 100) } : ad }
}
