import { CircleCheck, CircleX } from 'lucide-react'
import { mayHaveArrived } from '../../core/rest/apiResult'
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
  const outcome = outcomeOf(useHolderState(reminder))
  useOpened(() => reminder.send(partyId))
  return (
    <CloseableBottomSheet>
      {outcome ? (
        <div className="flex flex-col items-center gap-12 p-16 pt-24 text-center">
          {outcome.title === SENT ? (
            <CircleCheck size={56} className="text-success" aria-hidden />
          ) : (
            <CircleX size={56} className="text-danger" aria-hidden />
          )}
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

const SENT = 'Reminder sent to party !'
const FAILED = 'Reminder failed to send !'

function outcomeOf(
  state: ReminderController['state'],
): { title: string; why?: string } | undefined {
  if (state.kind === 'ReminderAnswered')
    return { title: isSuccessMessage(state.data) ? SENT : FAILED }
  if (state.kind !== 'ReminderFailed') return undefined
  return mayHaveArrived(state.error)
    ? { title: 'The reminder may have been sent' }
    : { title: FAILED, why: failureText(state.error) }
}

/** The service tells of a success by its last word alone. */
const isSuccessMessage = (message: string | null) =>
  message?.trim().split(' ').at(-1)?.toLowerCase() === 'successfully'
