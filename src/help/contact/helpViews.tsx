/*
 * Shows the two help states that have no content, an empty list of tickets and a failed load, each
 * with the same button to the support chat below its words. The button counts the tap and then
 * leaves the rest to the host.
 */
import { MessageSquareText } from 'lucide-react'
import { t } from '../../core/languages'
import { AppButton } from '../../widgets/AppButton'
import { EmptyView } from '../../widgets/EmptyView'
import { failureText } from '../../widgets/LoadView'
import noTickets from '../assets/images/no_tickets.svg'
import { HelpHostBridge } from '../helpHostBridge'
import { ServerEventTracker } from '../serverEventTracker'

export function NoTicketsView() {
  return (
    <EmptyView
      picture={noTickets}
      title={t('ds_hns_no_ticket_yet', 'No tickets yet')}
      text={t('ds_hns_ticket_shown', 'All your tickets will be shown here')}
    >
      <ContactUsButton />
    </EmptyView>
  )
}

type HelpFailedViewProps = { failure: unknown; onRetry: () => void }

/** Support stays in reach when the page that leads to it doesn't load. */
export function HelpFailedView({ failure, onRetry }: HelpFailedViewProps) {
  return (
    <EmptyView title={failureText(failure)}>
      <div className="flex flex-col gap-12">
        <AppButton.outlined label="Retry" onTap={onRetry} />
        <ContactUsButton />
      </div>
    </EmptyView>
  )
}

/**
 * Goes to the chat whatever useContactMode says. The host's answer isn't waited for, so the button
 * shows neither progress nor failure.
 */
function ContactUsButton() {
  const openChat = () => {
    ServerEventTracker.trackChatClick()
    void HelpHostBridge.openChatFlow()
  }
  return (
    <AppButton.filled
      label={t('ds_hns_contact_us', 'Contact us')}
      leading={<MessageSquareText size={20} />}
      onTap={openChat}
      className="w-264"
    />
  )
}
