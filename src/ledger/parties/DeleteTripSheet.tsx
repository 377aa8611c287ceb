import { CircleAlert } from 'lucide-react'
import { saves } from '../../core/rest/changes'
import { usePage } from '../../toolkit/navigator'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import { Spinner } from '../../widgets/Spinner'
import { showSnackBar } from '../../widgets/snackBar'
import { PrimaryActionButton, SecondaryActionButton } from '../actionButtons'
import { DeleteTripApi, type TripDeletionSummary } from '../api/parties'
import { canSendAgain, deletionFailureText } from '../bookChanges'
import { PaymentReceivedCard } from './PaymentReceivedCard'

class DeleteTripController extends saves(
  'DeleteTrip',
  'TripDeleted',
  (tripId: number) =>
    DeleteTripApi.deleteTrip(tripId).then(() => showSnackBar('The trip is deleted')),
  error => showSnackBar(deletionFailureText(error, 'trip')),
) {}

type DeleteTripSheetProps = { summary: TripDeletionSummary; tripId: number }

/** What would go with a trip, and the last word before it does. */
export function DeleteTripSheet({ summary, tripId }: DeleteTripSheetProps) {
  const { title, subtitle, payments } = summary
  const page = usePage()
  const controller = useOwn(() => new DeleteTripController())
  const state = useHolderState(controller)
  const confirm = () => controller.send(tripId)
  useHolderListener(controller, next => {
    if (next.kind === 'TripDeleted') page.close()
    if (next.kind === 'DeleteTripFailed' && !canSendAgain(next.error)) page.close()
  })
  return (
    <div className="flex flex-col gap-12 p-16">
      <h2 className="medium-16 flex items-center gap-8">
        {title === 'This trip cannot be deleted !' && <CircleAlert size={20} aria-hidden />}
        {title}
      </h2>
      {subtitle !== null && (
        <p className="medium-14 rounded-6 bg-danger-soft p-12 text-danger">{subtitle}</p>
      )}
      {title !== 'Delete this trip and it’s received payments?' && payments.length > 0 && (
        <div className="flex max-h-[min(350px,45dvh)] flex-col gap-8 overflow-y-auto">
          {payments.map((payment, i) => (
            <PaymentReceivedCard key={String(i)} payment={payment} />
          ))}
        </div>
      )}
      {state.kind === 'DeleteTripLoading' || state.kind === 'TripDeleted' ? (
        <Spinner className="mx-auto size-48 text-brand" />
      ) : subtitle === null ? (
        <div className="flex gap-12">
          <SecondaryActionButton label="No, Cancel" onTap={() => page.close()} />
          <PrimaryActionButton label="Yes, Delete" onTap={confirm} />
        </div>
      ) : (
        <PrimaryActionButton label="Delete trip & payments" onTap={confirm} />
      )}
    </div>
  )
}
