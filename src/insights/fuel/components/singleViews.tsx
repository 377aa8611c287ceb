/*
 * Draws the report's components that stand by themselves, from a notice or a button down to an
 * empty gap. Most look up their texts by name through slotsOf, and take a background from the
 * component's style with a fixed colour to fall back on. Those that would mean nothing without
 * their text return null instead of an empty frame. Taps go to the function from useReportAction,
 * which receives the tapped element or, for the flat button, the component itself.
 */
import { ArrowRight, TriangleAlert } from 'lucide-react'
import { AppButton } from '../../../widgets/AppButton'
import { colourOf, ServerPicture } from '../../../widgets/serverDriven'
import type { PageComponent, SectionData } from '../api/reportPage'
import { textOf } from '../textOf'
import { ElementText, look, type Slot, slotsOf, useReportAction } from './elements'

/**
 * The component describes what to draw and the item holds the data for it; slotsOf brings the two
 * together by name.
 */
export type ItemViewProps = { component: PageComponent; item: SectionData }

/** How much fuel there is, or was used, beside a picture of the tank. */
export function UsageDetails({ component, item }: ItemViewProps) {
  // The picture lies over the coloured box and rises above it. In pixels, its top is at 36 + 100 =
  // 136 from the bottom, while the box is at least 92 high and has 46 free above it, 138 in all.
  // The box's right padding of 166 keeps the texts clear of the picture, which takes 140 + 18 =
  // 158.
  const slot = slotsOf(component, item)
  return (
    <div className="relative overflow-hidden pt-46">
      <div
        className="min-h-92 rounded-12 py-12 pr-166 pl-16"
        style={{ background: colourOf(component.style?.bgColor) ?? '#ffc700' }}
      >
        <ElementText slot={slot('title')} look={look(500, 14)} />
        <div className="flex flex-wrap items-baseline gap-x-4">
          <ElementText slot={slot('subtitleMain')} look={look(600, 28)} />
          <ElementText slot={slot('subtitleExtra')} look={look(500, 18)} />
        </div>
      </div>
      <ServerPicture
        address={textOf(slot('image').value)}
        width={140}
        height={100}
        className="absolute right-18 bottom-36"
      />
      <ElementText
        slot={slot('imageOverlayText')}
        look={look(500, 14, '#444444')}
        className="absolute right-71 bottom-71"
      />
    </div>
  )
}

/** A fault of the sensor, with what to do about it. */
export function SensorStatus({ component, item }: ItemViewProps) {
  const slot = slotsOf(component, item)
  // Kept as a tuple of three by the const assertion, so that the destructuring below is checked
  // against its length.
  const slots = [slot('title'), slot('subtitle'), slot('textButton')] as const
  // All three texts are needed: with a title and a subtitle but no text for the button, the whole
  // notice stays away.
  if (slots.some(({ value }) => textOf(value) === undefined)) return null
  const [title, subtitle, button] = slots
  return (
    <div
      className="flex items-start gap-8 rounded-12 px-16 py-12"
      style={{ background: colourOf(component.style?.bgColor) ?? '#ffeded' }}
    >
      <TriangleAlert size={20} className="shrink-0 text-alert" />
      <div className="min-w-0 grow">
        <ElementText slot={title} look={look(500, 14, '#d33636')} />
        <div className="flex flex-wrap items-center justify-between gap-x-12">
          <ElementText slot={subtitle} look={look(500, 14)} />
          <TextButton slot={button} weight={500} />
        </div>
      </div>
    </div>
  )
}

export function SectionHeader({ component, item }: ItemViewProps) {
  // The title's flex basis is its min-content width, about its longest word. The button therefore
  // stays beside a long title, which breaks into lines, and moves below only when even that word
  // leaves it no room.
  const slot = slotsOf(component, item)
  return (
    <div className="flex flex-wrap items-center gap-x-12">
      <div className="flex-[1_1_min-content] *:wrap-break-word">
        <ElementText slot={slot('sectionTitle')} look={look(600, 16)} />
      </div>
      <TextButton slot={slot('textButton')} weight={600} />
    </div>
  )
}

function TextButton({ slot, weight }: { slot: Slot; weight: number }) {
  // Called before the early return, because React needs the same hooks in the same order at each
  // render.
  const act = useReportAction()
  // A section header may come without a text for its button; it then shows its title alone.
  if (textOf(slot.value) === undefined) return null
  // The button is at least 44 high for the finger, but its negative margins take 8 back above and
  // below, so in the layout it counts for as little as 28.
  return (
    <button
      type="button"
      className="-my-8 min-h-44 max-w-full shrink-0 text-left"
      onClick={() => act(slot.element!)}
    >
      <ElementText slot={slot} look={look(weight, 14, '#0066ff')} />
    </button>
  )
}

/**
 * The action is taken from the component as a whole, unlike in TextButton, where it belongs to the
 * element that holds the text.
 */
export function PrimaryFlatButton({ component, item }: ItemViewProps) {
  const act = useReportAction()
  const text = slotsOf(component, item)('text')
  if (textOf(text.value) === undefined) return null
  return (
    <AppButton.filled className="bg-ink" onTap={() => act(component)}>
      <ElementText slot={text} look={look(500, 14, '#ffffff')} />
      <ArrowRight size={12} className="shrink-0" />
    </AppButton.filled>
  )
}

/** One figure with its name. */
export function MiscellaneousCard({ component, item }: ItemViewProps) {
  // The name takes the room that is left. Figure and suffix share a baseline and may fill two
  // thirds of the row; beyond that the suffix wraps below the figure.
  const slot = slotsOf(component, item)
  return (
    <div className="my-8 flex min-h-50 items-center gap-12 rounded-12 bg-white px-16 py-8 shadow-[0_0_16px_#ebedf1]">
      <ElementText slot={slot('desc')} look={look(400, 14, '#888888')} className="grow" />
      <div className="flex max-w-2/3 shrink-0 flex-wrap items-baseline justify-end gap-x-2 text-right">
        <ElementText slot={slot('dataPoint')} look={look(500, 20)} />
        <ElementText slot={slot('dataPointSuffix')} look={look(500, 16)} />
      </div>
    </div>
  )
}

/** Between the events of one day and those of another. */
export function EventDivider({ component, item }: ItemViewProps) {
  const label = slotsOf(component, item)('text')
  // Without a label the line goes too, so no bare rule is left between the events.
  if (textOf(label.value) === undefined) return null
  return (
    <div className="flex items-center">
      <hr className="grow border-line" />
      <div className="rounded-full bg-line px-12 py-4">
        <ElementText slot={label} look={look(400, 12, '#444444')} />
      </div>
    </div>
  )
}

export function SizedBox({ component: { style } }: ItemViewProps) {
  // A measure that is not given counts as 0: a style with only a height of 16 makes a gap 16
  // pixels high and 0 wide.
  const { width, height } = style ?? {}
  return <div className="max-w-full" style={{ width: width ?? 0, height: height ?? 0 }} />
}
