import { CircleAlert, CircleCheck, CircleX } from 'lucide-react'
import { mayHaveArrived } from '../../core/rest/apiResult'
import { saves } from '../../core/rest/changes'
import { type PageOpener, usePage } from '../../toolkit/navigator'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { failureText, LoadView } from '../../widgets/LoadView'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { PrimaryActionButton } from '../actionButtons'
import { ReminderApi } from '../api/parties'
import type { PartyArgs } from '../routes'

class ReminderController extends saves('Reminder', 'ReminderAnswered', ReminderApi.sendReminder) {}

/** Sends one reminder, and tells whether it went out. */
export function showReminderResultSheet(navigator: PageOpener, party: PartyArgs): void {
  showTransparentBottomSheet(navigator, <ReminderResultSheet {...party} />)
}

function ReminderResultSheet({ partyId, partyName, phoneNumber }: PartyArgs) {
  const page = usePage()
  const reminder = useOwn(() => new ReminderController())
  const outcome = outcomeOf(useHolderState(reminder))
  useOpened(() => reminder.send(partyId))
  return (
    <CloseableBottomSheet>
      {outcome ? (
        <div className="flex flex-col items-center gap-12 p-16 pt-24 text-center">
          <outcome.icon size={56} className={outcome.look} aria-hidden />
          <h2 className="medium-18">{outcome.title}</h2>
          {outcome.why && <p className="regular-14">{outcome.why}</p>}
          <p className="medium-14 whitespace-pre-wrap text-dim">
            {partyName}
            {'  •  '}
            {phoneNumber}
          </p>
          <PrimaryActionButton label="Done" onTap={() => page.close()} />
        </div>
      ) : (
        <LoadView />
      )}
    </CloseableBottomSheet>
  )
}

type Outcome = { title: string; icon: typeof CircleCheck; look: string; why?: string }

const sent = { title: 'Reminder sent to party !', icon: CircleCheck, look: 'text-success' }
const maybeSent = {
  title: 'The reminder may have been sent',
  icon: CircleAlert,
  look: 'text-amber',
}
const failed = { title: 'Reminder failed to send !', icon: CircleX, look: 'text-danger' }

function outcomeOf(state: ReminderController['state']): Outcome | undefined {
  if (state.kind === 'ReminderAnswered') return isSuccessMessage(state.data) ? sent : failed
  if (state.kind !== 'ReminderFailed') return undefined
  if (mayHaveArrived(state.error)) return maybeSent
  return { ...failed, why: failureText(state.error) }
}

/** The service tells of a success by its last word alone. */
const isSuccessMessage = (message: string | null) =>
  message?.trim().split(' ').at(-1)?.toLowerCase() === 'successfully'
