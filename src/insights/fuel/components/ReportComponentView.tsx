/*
 * Draws the components of a report section by looking up each one's name in two maps. Names in the
 * first get a single item, names in the second a view for each item of a list. Either way the
 * component's key first picks its share of the section's data. A name in neither map draws
 * nothing, so the rest of the section still appears.
 */
import type { ReactNode } from 'react'
import { isMap } from '../../../core/hostRequest'
import type { PageComponent, SectionData } from '../api/reportPage'
import { LineGraph } from './LineGraph'
import { EventCard, GraphIndicator, ItineraryCard } from './listViews'
import {
  EventDivider,
  type ItemViewProps,
  MiscellaneousCard,
  PrimaryFlatButton,
  SectionHeader,
  SensorStatus,
  SizedBox,
  UsageDetails,
} from './singleViews'

type View = (props: ItemViewProps) => ReactNode

/** Views of one item, by the component's name. */
const single = new Map<string | null, { View: View; alsoWithoutData?: true }>([
  ['usageDetails', { View: UsageDetails }],
  ['sensorStatus', { View: SensorStatus }],
  ['section', { View: SectionHeader }],
  ['primaryFlatButton', { View: PrimaryFlatButton }],
  ['miscellaneousCard', { View: MiscellaneousCard, alsoWithoutData: true }],
  ['lineGraph', { View: LineGraph, alsoWithoutData: true }],
  ['eventDivider', { View: EventDivider }],
  ['sizedBox', { View: SizedBox, alsoWithoutData: true }],
])

/**
 * The first and last child lose their outer padding, so the list lines up with its surroundings.
 */
const divided = 'divide-y divide-line *:py-16 *:first:pt-0 *:last:pb-0'
const sideBySide = 'flex gap-32 overflow-x-auto *:w-264 *:shrink-0'

/** Views of each item of a list, which runs downwards unless the server wants it to run sideways. */
const listed = new Map<string | null, { View: View; down: string; sideways: string }>([
  ['eventCard', { View: EventCard, down: 'flex flex-col gap-16', sideways: sideBySide }],
  ['graphIndicators', { View: GraphIndicator, down: divided, sideways: 'flex flex-wrap gap-x-32' }],
  [
    'itnCard',
    { View: ItineraryCard, down: `max-h-440 overflow-y-auto ${divided}`, sideways: sideBySide },
  ],
])

type ReportComponentsProps = { components: PageComponent[]; data: SectionData }

/**
 * The place serves as the React key, because components carry no id and the same name may occur
 * twice.
 */
export const ReportComponents = ({ components, data }: ReportComponentsProps) =>
  [...components.entries()].map(([place, component]) => (
    <ReportComponentView key={place} component={component} data={data} />
  ))

type ReportComponentViewProps = { component: PageComponent; data: SectionData }

/** Leaves out components that this version doesn't know, and data that it can't read. */
export function ReportComponentView({ component, data }: ReportComponentViewProps) {
  const { name, type } = component
  const share = shareOf(component, data)
  const one = single.get(name)
  if (one) {
    // A missing share becomes an empty map only for views marked `alsoWithoutData`, which then
    // draw from their own defaults or the component's style. A share that is present but no map,
    // such as a text, is still left out.
    const item = share == null && one.alsoWithoutData ? {} : share
    return isMap(item) && <one.View component={component} item={item} />
  }
  const each = listed.get(name)
  // Wrapping and flattening lets a lone map pass as a list of one: {a: 1} and [{a: 1}] both give
  // one item. Entries that are no maps drop out, so [{a: 1}, "x"] gives one as well.
  const items = [share].flat().filter(isMap)
  // Returning early avoids an empty box that could still take the keyboard focus.
  if (!each || items.length === 0) return null
  // Any `type` other than "horizontal_list_view", also null, runs downwards.
  return (
    <div
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
      tabIndex={0}
      className={type === 'horizontal_list_view' ? each.sideways : each.down}
    >
      {[...items.entries()].map(([place, item]) => (
        <each.View key={place} component={component} item={item} />
      ))}
    </div>
  )
}

/** A component's part of the section's data. */
export const shareOf = ({ key }: PageComponent, data: SectionData): unknown =>
  key === null ? data : data[key]
