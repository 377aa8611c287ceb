import * as z from 'zod/mini'
import { list, nested, text, whole } from '../../../core/rest/kinds'

const anyMap = z.record(z.string(), z.unknown())

const PageAnalyticsEvent = z.object({
  event_name: text,
  event_action: text,
  event_category: text,
  entity: text,
  screen_name: text,
  vehicle_id: text,
  miscellaneous: nested(anyMap),
  target_product: text,
})
export type PageAnalyticsEvent = z.infer<typeof PageAnalyticsEvent>

/** Colours are texts such as "0xFFFFC700": alpha, red, green, blue. */
const ComponentStyle = z.object({
  fontSize: whole,
  fontWeight: whole,
  color: text,
  bgColor: text,
  height: whole,
  width: whole,
})
export type ComponentStyle = z.infer<typeof ComponentStyle>

const ClickAction = z.object({
  /** "navigate" or "call". */
  type: text,
  /** The name of a page, or a phone number. */
  route: text,
})
export type ClickAction = z.infer<typeof ClickAction>

const ComponentElement = z.object({
  /** What it is in its component, such as "title". */
  name: text,
  type: text,
  /** Of its value in the component's data. */
  key: text,
  style: nested(ComponentStyle),
  onClickAction: nested(ClickAction),
  event: nested(PageAnalyticsEvent),
})
export type ComponentElement = z.infer<typeof ComponentElement>

const PageComponent = z.object({
  /** How it is drawn. */
  name: text,
  /** Whether its data is a list, and which way that runs. */
  type: text,
  /** Of its share in the section's data; without one it takes all. */
  key: text,
  style: nested(ComponentStyle),
  onClickAction: nested(ClickAction),
  elements: list(ComponentElement),
  event: nested(PageAnalyticsEvent),
})
export type PageComponent = z.infer<typeof PageComponent>

const SectionApiSpec = z.object({
  /** A path on the host's own address. */
  endpoint: text,
  /** A value that begins with "$" is filled in here. */
  queryParams: list(z.object({ key: text, value: text })),
  method: text,
})
export type SectionApiSpec = z.infer<typeof SectionApiSpec>

const PageSection = z.object({
  name: text,
  type: text,
  style: nested(ComponentStyle),
  api: nested(SectionApiSpec),
  components: list(PageComponent),
  event: nested(PageAnalyticsEvent),
})
export type PageSection = z.infer<typeof PageSection>

/** A page of the report, as the server describes it. */
export const ServerPage = z.object({
  main: list(PageSection),
  header: nested(PageSection),
  event: nested(PageAnalyticsEvent),
})
export type ServerPage = z.infer<typeof ServerPage>

/** What a section shows: an entry for each of its components. */
export const SectionData = anyMap
export type SectionData = z.infer<typeof SectionData>
