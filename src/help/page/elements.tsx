import quorvantaIcon from '../../widgets/assets/icons/quorvanta_icon.svg'
import { colourOf, ServerPicture, ServerText } from '../../widgets/serverDriven'
import type { ComponentElement, ComponentStyle, PageComponent } from '../api/helpPage'

export type Element = ComponentElement | undefined

/** The first element of an id. One that the server has left out takes no room. */
export const findElement = (component: PageComponent, id: string): Element =>
  component.elements.find(element => element.id === id)

type ElementTextProps = {
  element: Element
  /** Counts instead of the element's own. */
  colour?: string
  /** Shown instead of the element's own. */
  text?: string
}

export function ElementText({
  element,
  colour,
  text = element?.name ?? undefined,
}: ElementTextProps) {
  const { fontSize, fontWeight, color } = element?.style ?? {}
  const look = {
    size: fontSize ?? 12,
    weight: weightOf(fontWeight),
    colour: colour ?? colourOf(color) ?? 'black',
  }
  return <ServerText text={text} look={look} />
}

const weightOf = (weight: ComponentStyle['fontWeight'] | undefined) =>
  weight && [100, 200, 500, 600, 700, 800].includes(weight) ? weight : 400

export function ElementPicture({ element, fit }: { element: Element; fit?: 'cover' }) {
  const logo = <img src={quorvantaIcon} alt="" className="size-full object-contain" />
  return (
    <ServerPicture
      address={element?.url}
      width={element?.style?.width ?? undefined}
      height={element?.style?.height ?? undefined}
      fit={fit}
      placeholder={logo}
      error={logo}
    />
  )
}

/** What a button says. Its icon counts only where the server has named it. */
export function ButtonContent({ icon, text }: { icon: Element; text: Element }) {
  return (
    <>
      {icon?.name && <ElementPicture element={icon} />}
      <ElementText element={text} />
    </>
  )
}
