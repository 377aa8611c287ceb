import { callNumber } from '../../../widgets/callNumber'
import { colourOf, ServerText, type TextLook } from '../../../widgets/serverDriven'
import type { ComponentElement, PageComponent, SectionData } from '../api/reportPage'
import { FuelGuardTracker } from '../fuelTracker'
import { useFuelReportRoutes } from '../routes'
import { textOf } from '../textOf'

/** An element with its value in one item of the data. Both may be missing. */
export type Slot = { element?: ComponentElement; value?: unknown }

/** Finds a component's elements by their names. */
export const slotsOf = ({ elements }: PageComponent, item: SectionData) => {
  return (name: string): Slot => {
    const element = elements.find(element => element.name === name)
    return { element, value: element?.key ? item[element.key] : undefined }
  }
}

type ElementTextProps = {
  slot: Slot
  /** Unless the server gives one. */
  look: TextLook
  maxLines?: number
  className?: string
}

export function ElementText({ slot: { element, value }, look, ...text }: ElementTextProps) {
  return <ServerText text={textOf(value)} look={serverLook(element) ?? look} {...text} />
}

export const look = (weight: number, size: number, colour = '#000000'): TextLook => ({
  weight,
  size,
  colour,
})

const knownWeights = [200, 400, 500, 600, 800]

/** It wholly replaces the look that the text would have. */
function serverLook(element?: ComponentElement): TextLook | undefined {
  if (!element?.style) return undefined
  const { fontWeight, fontSize, color } = element.style
  const weight = knownWeights.includes(fontWeight ?? 0) ? fontWeight! : 400
  return look(weight, fontSize ?? 14, colourOf(color))
}

/** What can be tapped: it tells its event, then opens a page of the report or dials a number. */
export function useReportAction() {
  const { open } = useFuelReportRoutes()
  return ({ onClickAction: action, event }: Pick<ComponentElement, 'onClickAction' | 'event'>) => {
    FuelGuardTracker.trackServerEvent(event)
    if (!action?.route) return
    if (action.type === 'navigate') open('homeScreen', action.route)
    else if (action.type === 'call') void callNumber(action.route)
  }
}
