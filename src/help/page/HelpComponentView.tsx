/*
 * Draws a component of a help page as the service describes it. The component's name picks a view
 * from a table, and the view looks up its parts by name with findElement and passes them on to be
 * drawn as text, picture or button content. Parts may be missing, so they are read with optional
 * chaining. The two views with a button track the event first and then run the action through
 * useHelpAction.
 */
import { ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { AppButton } from '../../widgets/AppButton'
import { colourOf } from '../../widgets/serverDriven'
import { type ComponentKind, isComponentKind, type PageComponent } from '../api/helpPage'
import { ticketStatusColour } from '../ticketStatusColour'
import { ButtonContent, ElementPicture, ElementText, findElement } from './elements'
import { trackPageEvent } from './trackPageEvent'
import { useHelpAction } from './useHelpAction'

type ComponentProps = { component: PageComponent }

/** One component of a section. Kinds that this build doesn't know show nothing. */
export function HelpComponentView({ component }: ComponentProps): ReactNode {
  // The check comes first because only a known kind may index the table; for any other name View
  // is false, which React renders as nothing. The view is rendered as an element rather than
  // called, so its hooks are its own and a change of kind mounts a fresh one.
  const View = isComponentKind(component.name) && views[component.name]
  return View && <View component={component} />
}

/**
 * The Record type demands a view for every kind, so adding a kind without one doesn't compile.
 */
const views: Record<ComponentKind, (props: ComponentProps) => ReactNode> = {
  header_component: HeaderView,
  heading_component: HeadingView,
  button_component: ButtonView,
  ticket_header_component: TicketHeaderView,
  ticket_content_component: TicketContentView,
  open_chat_component: OpenChatView,
}

function HeaderView({ component }: ComponentProps) {
  return (
    <div className="flex flex-wrap">
      <ElementText element={findElement(component, 'title')} />
      <ElementText element={findElement(component, 'vehicle_nos')} />
    </div>
  )
}

function HeadingView({ component }: ComponentProps) {
  return <ElementText element={findElement(component, 'heading')} />
}

/**
 * Here the event and the action belong to the component itself; in OpenChatView they belong to its
 * text element.
 */
function ButtonView({ component }: ComponentProps) {
  const run = useHelpAction()
  const text = findElement(component, 'text')
  const { style, event, onClickAction } = component
  const onTap = () => {
    if (event) trackPageEvent(event)
    run(onClickAction)
  }
  // A button without a label isn't shown, even if it has an action. This return stands below the
  // hook because hooks must run on every render.
  if (!text?.name) return null
  // The service may make the button taller but not lower than 44: a height of 32 gives 44, a
  // height of 60 stays 60, and none at all gives 44.
  return (
    <AppButton
      onTap={onTap}
      className="w-full gap-8 px-12 py-4"
      style={{ background: colourOf(style?.bgColor), minHeight: Math.max(44, style?.height ?? 0) }}
    >
      <ButtonContent icon={findElement(component, 'icon')} text={text} />
    </AppButton>
  )
}

/**
 * The chevron is only a picture; this view handles no tap itself. The divider element lends the
 * line its colour, and the line is drawn even without one.
 */
function TicketHeaderView({ component }: ComponentProps) {
  const divider = findElement(component, 'divider')
  return (
    <div className="px-16">
      <div className="flex items-center gap-12">
        <ElementPicture element={findElement(component, 'leading_icon')} />
        <div className="min-w-0 grow">
          <ElementText element={findElement(component, 'issue')} />
          <ElementText element={findElement(component, 'vehicle_no')} />
        </div>
        <ChevronRight size={20} className="shrink-0 text-muted" />
      </div>
      <hr className="my-8 border-line" style={{ borderColor: colourOf(divider?.style?.color) }} />
    </div>
  )
}

function TicketContentView({ component }: ComponentProps) {
  // The enum is never shown. It only picks the colour that the left edge and the status text
  // share.
  const colour = ticketStatusColour(findElement(component, 'ticket_status_enum')?.name)
  const label = findElement(component, 'resolve_by_label')
  const value = findElement(component, 'resolve_by_value')
  // Label and value are joined into one text drawn with the label's element, so "Resolve by " and
  // "5 pm" read "Resolve by 5 pm". The space has to come with the words, and a missing part counts
  // as empty.
  return (
    <div className="mb-12 border-l-2 px-16" style={{ borderColor: colour }}>
      <ElementText element={findElement(component, 'ticket_status')} colour={colour} />
      <div className="flex flex-wrap justify-between gap-x-32">
        <ElementText element={label} text={`${label?.name ?? ''}${value?.name ?? ''}`} />
        <ElementText element={findElement(component, 'ticket_id')} />
      </div>
    </div>
  )
}

/** Support speaks from a bubble beside its picture. */
function OpenChatView({ component }: ComponentProps) {
  const run = useHelpAction()
  const text = findElement(component, 'text')
  // Runs only from the button, which is left out when the text element has no name.
  const openChat = () => {
    trackPageEvent(text?.event)
    run(text?.onClickAction)
  }
  // The button's after layer is stretched over the whole bubble, which is positioned for it and
  // for the tail, so a tap beside the button opens the chat too. A position on the button itself
  // would shrink that area to the button.
  return (
    <div className="mt-8 flex items-center gap-12">
      <span className="shrink-0 overflow-hidden rounded-full">
        <ElementPicture element={findElement(component, 'profile_image')} fit="cover" />
      </span>
      <div className="relative flex min-w-0 grow flex-wrap items-center gap-x-16 gap-y-8 rounded-12 rounded-bl-none border border-edge p-16">
        <ChatBubbleTail />
        {/* The button goes below rather than to break a word. */}
        <div className="flex-[1_1_min-content] *:wrap-break-word">
          <ElementText element={findElement(component, 'title')} />
          <ElementText element={findElement(component, 'subtitle')} />
        </div>
        {text?.name && (
          <AppButton
            onTap={openChat}
            className="min-h-44 max-w-full shrink-0 gap-8 px-12 py-4 after:absolute after:inset-0"
            style={{ background: colourOf(text.style?.bgColor) }}
          >
            <ButtonContent icon={findElement(component, 'icon')} text={text} />
          </AppButton>
        )}
      </div>
    </div>
  )
}

/** Reaches from the lower corner of the bubble to the picture. */
const ChatBubbleTail = () => (
  <svg viewBox="0 0 10 16" aria-hidden className="absolute -bottom-1 -left-10 h-16 w-10">
    <path d="M10 0 0 4l10 12" fill="white" stroke="var(--color-edge)" />
  </svg>
)
