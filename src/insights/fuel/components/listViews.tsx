/*
 * Lays out items of server-described lists as cards and legend lines. Each exported view binds its
 * component and item into a lookup with slotsOf and then asks that lookup for slots by name, so
 * the server supplies words and pictures while the layout is fixed here. The event cards hand the
 * lookup itself on to shared inner parts, which therefore need to know neither component nor item.
 * One of them also passes such parts to the map preview, which shows them again on the page it
 * opens.
 */
import type { ReactNode } from 'react'
import { lateScreen } from '../../../toolkit/lateScreen'
import { colourOf, ServerPicture } from '../../../widgets/serverDriven'
import { positionOf } from '../map/eventPosition'
import { textOf } from '../textOf'
import { ElementText, look, type Slot, slotsOf } from './elements'
import type { ItemViewProps } from './singleViews'

/**
 * Brought in by a dynamic import, so that the cards can be drawn without first loading the preview
 * and what it needs of the map.
 */
const EventMapPreview = lateScreen(
  async () => (await import('../map/EventMapPreview')).EventMapPreview,
)

const GREY = '#888888'
/** A long figure leaves room for what it is about. */
const atTheEnd = 'max-w-1/2 shrink-0 text-right'

/** What the truck did at one place, and the fuel that it took. */
export function ItineraryCard({ component, item }: ItemViewProps) {
  const slot = slotsOf(component, item)
  return (
    <EventSummary
      slot={slot}
      secondLine={<ElementText slot={slot('desc')} look={look(400, 12, GREY)} maxLines={2} />}
      figure={look(600, 14)}
    />
  )
}

/** Fuel that was filled in or taken out, with its place on a map; or the good news that there was none. */
export function EventCard({ component, item }: ItemViewProps) {
  const slot = slotsOf(component, item)
  // Serves 'desc' on the card in the list and 'marker' on the card over the map, so that both
  // second lines look alike.
  const line = (name: string) => <ElementText slot={slot(name)} look={look(400, 12)} maxLines={2} />
  const figure = look(600, 18)
  const map = slot('eventMap')
  // Undefined unless lat and lng are both numbers. A missing or malformed place thus costs the
  // card its map only, and the rest is still drawn.
  const position = positionOf(map.value)
  // Element and style may each be missing, hence the empty object. The line itself appears only if
  // the element is there, 1 pixel high and black where the style says nothing else.
  const { height, color } = slot('divider').element?.style ?? {}
  return (
    <div className="rounded-12 border border-edge bg-white p-16">
      <EventSummary slot={slot} secondLine={line('desc')} figure={figure} />
      {position && (
        <EventMapPreview
          position={position}
          label={textOf(slot('marker').value)}
          event={map.element!.event}
          card={
            <>
              <EventSummary slot={slot} secondLine={line('marker')} figure={figure} />
              <AdditionalInfo slot={slot} />
            </>
          }
        />
      )}
      <div className="text-center">
        <ElementText slot={slot('emptyPlaceHolderTitle')} look={look(500, 16, '#248e28')} />
        <ElementText
          slot={slot('emptyPlaceHolderSubtitle')}
          look={look(400, 14)}
          className="mx-40"
        />
      </div>
      {slot('divider').element && (
        <hr
          className="mt-16 border-0"
          style={{ height: height ?? 1, background: colourOf(color) ?? '#000000' }}
        />
      )}
      <AdditionalInfo slot={slot} />
    </div>
  )
}

type EventSummaryProps = {
  /**
   * The caller's lookup, already bound to its component and item.
   */
  slot: (name: string) => Slot
  secondLine: ReactNode
  figure: ReturnType<typeof look>
}

/**
 * The middle column may shrink below the width of its words (min-w-0), so a long title gives way
 * instead of pushing the figure out of the row.
 */
function EventSummary({ slot, secondLine, figure }: EventSummaryProps) {
  return (
    <div className="flex items-start gap-12">
      <ServerPicture address={textOf(slot('icon').value)} width={24} height={24} />
      <div className="min-w-0 grow">
        <ElementText slot={slot('title')} look={look(500, 14)} />
        {secondLine}
        <ElementText slot={slot('subtitle')} look={look(400, 12, GREY)} />
      </div>
      <ElementText slot={slot('dataPoint')} look={figure} className={atTheEnd} />
    </div>
  )
}

function AdditionalInfo({ slot }: { slot: (name: string) => Slot }) {
  return (
    <div className="flex items-center justify-between gap-12 *:mt-12">
      <div>
        <ElementText slot={slot('addnInfoText')} look={look(400, 14)} />
        <ElementText slot={slot('addnInfoSub')} look={look(400, 14)} />
      </div>
      <ElementText slot={slot('addnDataPoint')} look={look(400, 14)} className={atTheEnd} />
    </div>
  )
}

/** What a colour of the graph stands for. */
export function GraphIndicator({ component, item }: ItemViewProps) {
  const slot = slotsOf(component, item)
  // This colour is part of the item's data and not of a style, so it passes through textOf before
  // it is read as a colour. Black takes the place of one that is missing.
  const colour = colourOf(textOf(slot('labelColor').value)) ?? '#000000'
  return (
    <div className="flex items-center gap-8">
      <span className="size-8 shrink-0 rounded-full" style={{ background: colour }} />
      <ElementText slot={slot('labelText')} look={look(400, 14)} />
    </div>
  )
}
