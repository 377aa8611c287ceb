import { CalendarDays } from 'lucide-react'
import type { ReactNode } from 'react'
import { useOpened } from '../toolkit/useOpened'
import { CloseableBottomSheet } from '../widgets/CloseableBottomSheet'
import { ServerPicture } from '../widgets/serverDriven'
import { PhoneLinkedText } from './contact/PhoneLinkedText'
import { ServerEventTracker } from './serverEventTracker'
import { ticketStatusColour } from './ticketStatusColour'

/** Texts that a ticket has, wherever it comes from. */
export type TicketDetails = {
  ticketId: string | null
  title: string | null
  subtitle: string | null
  status: string | null
  statusEnum: string | null
  description: string | null
  resolveByLabel: string | null
  resolveByValue: string | null
  /** Address of its picture. */
  picture: string | null
}

type TicketDetailSheetProps = {
  ticket: TicketDetails
  /** What the owner can do about it. */
  action: ReactNode
  /** Stands below all, with a ground of its own. */
  feedback?: ReactNode
  onClose?: () => void
}

export function TicketDetailSheet(props: TicketDetailSheetProps) {
  const { ticket, action, feedback, onClose } = props
  useOpened(() => ServerEventTracker.trackTicketDetailView(ticket.ticketId))
  return (
    <CloseableBottomSheet
      header={
        <span className="-mt-25 flex size-60 items-center justify-center rounded-full bg-white">
          <ServerPicture address={ticket.picture} width={50} height={50} />
        </span>
      }
      onClose={onClose}
    >
      {/* Texts scroll away below it, not around the picture. */}
      <div className="sticky top-0 h-35 bg-white" />
      <div className="flex flex-col gap-16 px-16 pt-15 pb-18">
        <header className="mb-8 text-center wrap-anywhere select-text">
          <h2 className="bold-20">{ticket.title}</h2>
          <p className="regular-14 text-muted">{ticket.subtitle}</p>
        </header>
        <section className="rounded-12 p-16 shadow-[0_0_40px_#ebedf1]">
          <p className="bold-14" style={{ color: ticketStatusColour(ticket.statusEnum) }}>
            {ticket.status}
          </p>
          <PhoneLinkedText
            text={ticket.description ?? ''}
            className="regular-14 wrap-anywhere select-text"
          />
        </section>
        {(ticket.resolveByLabel || ticket.resolveByValue) && (
          <section className="flex items-center gap-15 rounded-12 border border-line px-12 py-8">
            <CalendarDays size={24} className="shrink-0 text-brand" />
            <div>
              <p className="regular-12 text-muted">{ticket.resolveByLabel}</p>
              <p className="medium-14">{ticket.resolveByValue}</p>
            </div>
          </section>
        )}
        {action}
      </div>
      {feedback}
    </CloseableBottomSheet>
  )
}
