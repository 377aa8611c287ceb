import * as z from 'zod/mini'
import { flag, list, nested, orElse, text, untyped, whole } from '../../core/rest/kinds'
import { TicketActionData } from './tickets'

/** "0xFF0066FF" or a plain number. */
const colour = orElse(z.string().check(z.regex(/^(0x[\da-f]+|\d+)$/i)), null)

export const ComponentStyle = z.object({
  bgColor: colour,
  color: colour,
  fontSize: whole,
  fontWeight: whole,
  height: whole,
  width: whole,
})
export type ComponentStyle = z.infer<typeof ComponentStyle>

/** An event as the service words it. */
export const PageAnalyticsEvent = z.object({
  event_name: text,
  event_action: text,
  event_category: text,
  entity: text,
  screen_name: text,
  vehicle_id: text,
  miscellaneous: nested(z.record(z.string(), untyped)),
  target_product: text,
})
export type PageAnalyticsEvent = z.infer<typeof PageAnalyticsEvent>

/** Holds the data of a ticket's action among its own fields. */
export const ClickActionMetaData = z.object({
  at: text,
  ...TicketActionData.shape,
  vId: whole,
  escId: whole,
  vNum: text,
  tId: text,
  flowId: text,
})
export type ClickActionMetaData = z.infer<typeof ClickActionMetaData>

export const ClickAction = z.object({
  type: text,
  /** What a tap does: "help_section", "chat_bot", "call_to" … */
  route: text,
  metaData: nested(ClickActionMetaData),
})
export type ClickAction = z.infer<typeof ClickAction>

export const ComponentElement = z.object({
  /** Which part of the component it fills: "title", "icon" … */
  id: text,
  /** The text that is shown. */
  name: text,
  type: text,
  /** Of a picture. */
  url: text,
  style: nested(ComponentStyle),
  onClickAction: nested(ClickAction),
  event: nested(PageAnalyticsEvent),
})
export type ComponentElement = z.infer<typeof ComponentElement>

/** Kinds of components that can be shown. */
const componentKinds = [
  'header_component',
  'heading_component',
  'button_component',
  'ticket_header_component',
  'ticket_content_component',
  'open_chat_component',
] as const
export type ComponentKind = (typeof componentKinds)[number]
export const isComponentKind = (name: string | null): name is ComponentKind =>
  componentKinds.some(kind => kind === name)

export const PageComponent = z.object({
  id: text,
  /** Its kind. Questions go without one. */
  name: text,
  attribute: nested(z.object({ expandable: flag })),
  elements: list(ComponentElement),
  style: nested(ComponentStyle),
  onClickAction: nested(ClickAction),
  event: nested(PageAnalyticsEvent),
})
export type PageComponent = z.infer<typeof PageComponent>

/** A section of the page, or its header. */
export const ComponentGroup = z.object({
  id: text,
  name: text,
  /** The server's text of a `WidgetTypeEnum`. */
  type: text,
  components: list(PageComponent),
  event: nested(PageAnalyticsEvent),
})
export type ComponentGroup = z.infer<typeof ComponentGroup>

export const ServerPage = z.object({
  name: text,
  type: text,
  header: nested(ComponentGroup),
  main: list(ComponentGroup),
  event: nested(PageAnalyticsEvent),
})
export type ServerPage = z.infer<typeof ServerPage>
