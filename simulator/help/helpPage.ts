/*
 * Describes the help page as plain data, nested as sections, components and elements, for a list
 * of tickets and perhaps one truck. Small builder functions make each level. Parts that never
 * differ, such as the chat box, are built once while the module loads, and the header and the
 * ticket sections anew for each call. The builders and colours are consts, so they must stand
 * above the parts that are built at load time.
 */
import { trucks } from '../tracking/fleet'
import type { Ticket } from './tickets'

/** The help page as the service composes it, with a few of the owner's tickets. */
export function helpPage(tickets: Ticket[], vehicleId?: string) {
  // Ids are compared as text, since vehicleId comes from a query. If it is absent or fits no
  // truck, `truck` is undefined and the header gets null for the vehicle number.
  const truck = trucks.find(({ id }) => String(id) === vehicleId)
  const open = tickets.filter(({ statusEnum }) => statusEnum !== 'RESOLVED')
  // Without a truck this compares with undefined, which leaves the list empty.
  const ofTruck = open.filter(({ vId }) => vId === truck?.id)
  // A Set keeps the order of first insertion and drops repeats, so the truck's own tickets lead
  // and none is shown twice. With one ticket of the truck among five open ones, that one comes
  // first and two others follow.
  const shown = [...new Set([...ofTruck, ...open])].slice(0, 3)
  return {
    name: 'help_support_new_v1',
    type: 'page',
    header: {
      components: [
        component('header_component', [
          element('icons', ''),
          element('title', 'Help', { fontSize: 16, fontWeight: 500 }),
          element('vehicle_nos', truck ? ` · ${truck.number}` : null, {
            fontSize: 16,
            color: '0xFF888888',
          }),
        ]),
      ],
    },
    main: [
      section('chat_widget', [chat]),
      section('heading', [heading('Your tickets')]),
      ...shown.map(ticketSection),
      section('old_issue_button', [allTickets]),
      section('heading', [heading('Common questions')]),
      section('issues_list', questions.map(question)),
      section('festival_banner', [heading('Only newer versions of the app show this')]),
    ],
    event: event('screen_view', 'view'),
  }
}

const BLUE = '0xFF0066FF'
const WHITE = '0xFFFFFFFF'
const GREY = '0xFF888888'

type Style = {
  color?: string
  bgColor?: string
  fontSize?: number
  fontWeight?: number
  height?: number
  width?: number
}

/**
 * The id is the same as the type, so two sections of one type, such as the headings, share an id.
 * `more` is spread last and would win over the fields before it.
 */
const section = (type: string, components: object[], more: object = {}) => ({
  id: type,
  type,
  components,
  ...more,
})
const component = (name: string, elements: object[], more: object = {}) => ({
  id: name,
  name,
  elements,
  ...more,
})
/**
 * `name` holds the content, such as the text 'Help', and not an identifier; null stands for no
 * content.
 */
const element = (id: string, name: string | null, style?: Style, more: object = {}) => ({
  id,
  name,
  style,
  ...more,
})
/**
 * The icon's name serves both as the content and as the file name, and `size` gives a square.
 */
const picture = (id: string, icon: string, size: number) =>
  element(id, icon, { height: size, width: size }, { url: `/static-content/help/${icon}.png` })
/**
 * Counts as a click unless told otherwise; only the page itself passes 'view'.
 */
const event = (event_name: string, event_action = 'click') => ({
  event_name,
  event_action,
  event_category: 'help_page',
  screen_name: 'help_page',
  miscellaneous: { version: 'v1' },
})

const heading = (text: string) =>
  component('heading_component', [element('heading', text, { fontSize: 16, fontWeight: 600 })])

/**
 * Built once and put into every page, so a caller must not alter it.
 */
const chat = component('open_chat_component', [
  picture('profile_image', 'headset', 40),
  element('title', 'Need help?', { fontSize: 14, fontWeight: 600 }),
  element('subtitle', 'We answer day and night', { fontSize: 12, color: GREY }),
  element(
    'text',
    'Chat',
    { fontSize: 14, fontWeight: 500, color: WHITE, bgColor: BLUE },
    {
      event: event('chat_btn'),
      onClickAction: { route: 'chat_bot', metaData: { flowId: 'help_home' } },
    },
  ),
])

const allTickets = component(
  'button_component',
  [element('text', 'View all tickets', { fontSize: 14, fontWeight: 500, color: BLUE })],
  {
    style: { height: 48 },
    event: event('old_issues_btn'),
    onClickAction: { route: 'help_section' },
  },
)

function ticketSection(ticket: Ticket) {
  const { am, vId, escId, vNum, tId } = ticket
  const small = { fontSize: 14, color: GREY }
  // A ticket without an action has null in `am`, and then `action` is null too. In metaData the
  // ticket's own ids come after the fields of `ad`, so they win if a name occurs in both.
  const action =
    am &&
    component(
      'button_component',
      [element('text', am.ad.btn_txt, { fontSize: 14, fontWeight: 500, color: WHITE })],
      {
        style: { height: 40, bgColor: BLUE },
        event: event('ticket_btn'),
        onClickAction: {
          route: am.at,
          metaData: { at: am.at, ...am.ad, vId, escId, vNum, tId },
        },
      },
    )
  // Any service other than GPS gets the tag icon. The resolve date is the ready-made text of
  // tat_value, here behind a fixed label.
  const details = [
    component('ticket_header_component', [
      picture('leading_icon', ticket.service === 'GPS' ? 'satellite' : 'tag', 40),
      element('issue', ticket.issue, { fontSize: 16, fontWeight: 500 }),
      element('vehicle_no', vNum, { fontSize: 12, color: GREY }),
      element('divider', null, { color: '0xFFEBEDF1' }),
    ]),
    component('ticket_content_component', [
      element('ticket_status', ticket.status, { fontSize: 14, fontWeight: 700 }),
      element('ticket_status_enum', ticket.statusEnum),
      element('resolve_by_label', 'Resolve by ', small),
      element('resolve_by_value', ticket.tat_value),
      element('ticket_id', tId, small),
      element('bottom_sheet_desc', ticket.remarks),
    ]),
  ]
  // The button goes in front of the details when there is one; otherwise the section holds only
  // the header and the content.
  return section('ticket', action ? [action, ...details] : details, {
    event: event('ticket_card'),
  })
}

/**
 * The order of the members matters, because `question` takes them apart by position.
 */
type Question = [question: string, answer: string, button: string, action: object]

const questions: Question[] = [
  [
    'My truck is not seen on the map',
    'Check that the main switch of the battery is on. If it is, raise a ticket in the chat.',
    'Chat with us',
    { route: 'chat_bot', metaData: { flowId: 'no_info' } },
  ],
  [
    'How do I recharge my FASTag?',
    'Open FASTag on the home screen, choose the truck and the amount.',
    'Call us',
    { route: 'call_to', metaData: { mobile_number: '9000012345' } },
  ],
  [
    'I need a GPS for another truck',
    'A device with its installation costs ₹2,999.',
    'Buy a GPS',
    { route: 'buy_new_gps', metaData: { at: 'BUY_GPS', vNum: null } },
  ],
]

/**
 * The action goes into the button unchanged, so each question decides by its own route what a tap
 * does.
 */
const question = ([title, answer, button, onClickAction]: Question) =>
  component('list_item_component', [
    element('list_item_title', title, { fontSize: 14, fontWeight: 500 }),
    element('list_item_subtitle', answer, { fontSize: 14, color: '0xFF444444' }),
    element(
      'text',
      button,
      { fontSize: 14, fontWeight: 500, color: WHITE },
      { event: event('question_btn'), onClickAction },
    ),
  ])
