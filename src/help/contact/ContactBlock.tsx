import { MessageSquareText, Phone, WifiOff } from 'lucide-react'
import { t } from '../../core/languages'
import { settings } from '../../core/settings'
import { isOnline } from '../../platform/network'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { callNumber } from '../../widgets/callNumber'
import { showSnackBar } from '../../widgets/snackBar'
import { HelpHostBridge } from '../helpHostBridge'
import { ServerEventTracker } from '../serverEventTracker'
import { ContactBlockModeController } from './contactBlockModeController'
import { useContactMode } from './contactModeController'
import { supportNumber } from './supportNumber'

/** Floats over the tickets: a chat with support, or its number. While the owner scrolls it's only a round icon. */
export function ContactBlock() {
  const mode = useHolderState(useHolder(ContactBlockModeController))
  const contact = useContactMode()
  if (mode === 'ContactBlockHidden') return null
  const isFull = mode === 'ContactBlockFull'
  const label = contact === 'chat' ? t('ds_hns_contact_us', 'Contact us') : supportNumber
  const Icon = contact === 'chat' ? MessageSquareText : Phone

  async function reachSupport() {
    if (isFull && !(await isOnline())) showNoInternetSnackBar()
    else if (contact === 'chat') void HelpHostBridge.openChatFlow()
    else void callNumber(settings.supportNumber)
    if (contact === 'chat') ServerEventTracker.trackChatClick()
    else ServerEventTracker.trackCallClick()
  }

  return (
    <AppButton
      onTap={reachSupport}
      aria-label={contact === 'chat' ? label : `Call ${label}`}
      className="medium-14 absolute right-16 bottom-12 h-44 max-w-[calc(100%-32px)] gap-0 rounded-full bg-brand px-12 shadow-floating"
    >
      <Icon size={20} className="shrink-0" />
      <span
        className={`truncate transition-[max-width,margin] duration-200 ${isFull ? 'ml-8 max-w-260' : 'max-w-0'}`}
      >
        {label}
      </span>
    </AppButton>
  )
}

function showNoInternetSnackBar() {
  showSnackBar(
    <span className="medium-14 flex items-center gap-8">
      <WifiOff size={20} className="shrink-0" /> Please check your internet connectivity
    </span>,
  )
}
