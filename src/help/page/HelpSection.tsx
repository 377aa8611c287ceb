/*
 * Picks a view for a section by its type and draws the section's components inside it.
 * LoadedHelpPage hands over the sections of the page one by one, and HelpSection looks each type
 * up in a map. Heading, button and chat sections differ only in their wrapper and share
 * SectionComponents, which the page header uses as well.
 */
import type { ReactNode } from 'react'
import { WidgetTypeEnum } from '../../core/enums'
import type { ComponentGroup } from '../api/helpPage'
import { HelpComponentView } from './HelpComponentView'
import { IssuesListSection } from './IssuesListSection'
import { TicketSectionView } from './TicketSectionView'

type SectionProps = { section: ComponentGroup }

/** Kinds that this build doesn't know show nothing. */
export function HelpSection({ section }: SectionProps): ReactNode {
  const View = views.get(section.type)
  return View && <View section={section} />
}

/**
 * A kind added to WidgetTypeEnum needs an entry here too: isInSight in the controller goes by the
 * enum, so a page with nothing but that kind could count as visible and still draw blank.
 */
const views = new Map<string | null, (props: SectionProps) => ReactNode>([
  [WidgetTypeEnum.headingWidget, HeadingSectionView],
  [WidgetTypeEnum.ticketWidget, TicketSectionView],
  [WidgetTypeEnum.oldIssuesButtonWidget, OldIssuesButtonSection],
  [WidgetTypeEnum.issuesListWidget, IssuesListSection],
  [WidgetTypeEnum.chatWidget, ChatSectionView],
])

function HeadingSectionView({ section }: SectionProps) {
  return (
    <div className="mt-8 px-16 pt-16 first:mt-0">
      <SectionComponents section={section} />
    </div>
  )
}

function OldIssuesButtonSection({ section }: SectionProps) {
  return (
    <div className="flex flex-col items-center px-16">
      <SectionComponents section={section} />
    </div>
  )
}

function ChatSectionView({ section }: SectionProps) {
  return (
    <div className="rounded-b-12 bg-white p-16">
      <SectionComponents section={section} />
    </div>
  )
}

export function SectionComponents({ section }: SectionProps) {
  return section.components.map((component, i) => (
    <HelpComponentView key={String(i)} component={component} />
  ))
}
