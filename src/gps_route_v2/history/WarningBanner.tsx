import { X } from 'lucide-react'
import { useState } from 'react'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { launchContext } from '../launchContext'
import { historyEvents } from './historyEvents'

/** What the host warns of. The owner may close it until he comes back. */
export function useWarningBanner() {
  const { warningText } = launchContext()
  const [closed, setClosed] = useState(false)
  useOpened(() => void (warningText && historyEvents.warningSeen()))
  if (!warningText || closed) return null
  return (
    <WarningBanner
      text={warningText}
      onClose={() => {
        historyEvents.warningClosed()
        setClosed(true)
      }}
    />
  )
}

function WarningBanner({ text, onClose }: { text: string; onClose: () => void }) {
  return (
    <div className="flex items-center gap-12 rounded-b-8 border border-white bg-linear-to-b from-white to-[#fdf3da] px-16 py-8">
      <p className="medium-14 grow text-[#8a6a1f]">{text}</p>
      <AppButton.smallIcon label="Close" className="size-24 text-dim" onTap={onClose}>
        <X size={16} />
      </AppButton.smallIcon>
    </div>
  )
}
