/*
 * Draws a ticket as a card that opens a sheet with more of it. Both read the same section: the
 * card draws its components in order, with the buttons moved to the end, while the sheet picks
 * single elements by id through elementOf and textOf. A tap on the card tracks the section's event
 * before the sheet opens.
 */
import { useNavigator } from '../../toolkit/navigator'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import type { ComponentGroup } from '../api/helpPage'
import { TicketDetailSheet } from '../TicketDetailSheet'
import { type Element, findElement } from './elements'
import { HelpComponentView } from './HelpComponentView'
import { trackPageEvent } from './trackPageEvent'

const BUTTON = 'button_component'

/** A ticket of the help page. A tap tells more of it. */
export function TicketSectionView({ section }: { section: ComponentGroup }) {
  const navigator = useNavigator()
  const { components, event } = section

  function openTicketSheet() {
    trackPageEvent(event)
    showTransparentBottomSheet(navigator, <TicketSectionSheet section={section} />)
  }

  // The card's button is a sibling beneath the components, not a parent around them, since HTML
  // allows no button within a button.
  return (
    <div className="relative mx-16 mt-8 rounded-12 border border-edge bg-white py-16">
      <button
        type="button"
        aria-label={`Ticket: ${textOf(section, 'issue')}`}
        className="absolute inset-0 rounded-12"
        onClick={openTicketSheet}
      />
      {/* Taps go through to the card, but not through its buttons. */}
      <div className="pointer-events-none relative flex flex-col [&_button]:pointer-events-auto">
        {components.map((component, i) =>
          component.name === BUTTON ? (
            <div key={String(i)} className="order-last px-16">
              <HelpComponentView component={component} />
            </div>
          ) : (
            <HelpComponentView key={String(i)} component={component} />
          ),
        )}
      </div>
    </div>
  )
}

function TicketSectionSheet({ section }: { section: ComponentGroup }) {
  // Only a button that comes first goes into the sheet; in a later place it shows on the card
  // alone.
  const [first] = section.components
  const text = (id: string) => textOf(section, id)
  return (
    <TicketDetailSheet
      ticket={{
        ticketId: text('ticket_id'),
        title: text('issue'),
        subtitle: text('vehicle_no'),
        status: text('ticket_status'),
        statusEnum: text('ticket_status_enum'),
        description: text('bottom_sheet_desc'),
        resolveByLabel: text('resolve_by_label'),
        resolveByValue: text('resolve_by_value'),
        picture: elementOf(section, 'leading_icon')?.url ?? null,
      }}
      action={first?.name === BUTTON && <HelpComponentView component={first} />}
    />
  )
}

/**
 * The first component that has the id wins, even if its element has no name: with an 'issue' named
 * null in the first component and one named 'Battery' in the second, textOf gives ''.
 */
const elementOf = ({ components }: ComponentGroup, id: string): Element =>
  components.map(component => findElement(component, id)).find(element => element)

const textOf = (section: ComponentGroup, id: string): string => elementOf(section, id)?.name ?? ''
