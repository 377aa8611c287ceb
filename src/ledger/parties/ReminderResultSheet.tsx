import { CircleCheck, CircleX } from 'lucide-react'
import { type useNavigator, usePage } from '../../toolkit/navigator'
import { saves } from '../../toolkit/requestHolder'
import { Provide, useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { failureText, LoadView } from '../../widgets/LoadView'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { PrimaryActionButton } from '../actionButtons'
import { ReminderApi } from '../api/parties'
import type { PartyArgs } from '../routes'

class ReminderController extends saves('Reminder', 'ReminderAnswered', ReminderApi.sendReminder) {}

/** Sends one reminder, and tells whether it went out. */
export function showReminderResultSheet(
  navigator: ReturnType<typeof useNavigator>,
  party: PartyArgs,
): void {
  showTransparentBottomSheet(
    navigator,
    <Provide holders={[[ReminderController, () => new ReminderController()]]}>
      <ReminderResultSheet {...party} />
    </Provide>,
  )
}

function ReminderResultSheet({ partyId, partyName, phoneNumber }: PartyArgs) {
  const page = usePage()
  const reminder = useHolder(ReminderController)
  const state = useHolderState(reminder)
  useOpened(() => reminder.send(partyId))
  const isDone = state.kind === 'ReminderAnswered' || state.kind === 'ReminderFailed'
  const isSent = state.kind === 'ReminderAnswered' && isSuccessMessage(state.data)
  return (
    <CloseableBottomSheet>
      {isDone ? (
        <div className="flex flex-col items-center gap-12 p-16 pt-24 text-center">
          {isSent ? (
            <CircleCheck size={56} className="text-success" aria-hidden />
          ) : (
            <CircleX size={56} className="text-danger" aria-hidden />
          )}
          <h2 className="medium-18">
            {isSent ? 'Reminder sent to party !' : 'Reminder failed to send !'}
          </h2>
          {state.kind === 'ReminderFailed' && (
            <p className="regular-14">{failureText(state.error)}</p>
          )}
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

/** The service tells of a success by its last word alone. */
const isSuccessMessage = (message: string | null) =>
  message?.trim().split(' ').at(-1)?.toLowerCase() === 'successfully'
