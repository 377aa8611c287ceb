/*
 * Shows the switch for the geofence alerts and holds the prompts that ask the owner about them.
 * Turning on goes straight to the shared controller, while turning off goes through a sheet first.
 * The switch is given the controller's value and keeps none here, so answering No needs no
 * undoing. The prompts sit in a hook because the list screen uses them too, when the owner leaves.
 */
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { failureText } from '../../widgets/LoadView'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { ToggleSwitch } from '../../widgets/ToggleSwitch'
import { ToastService } from '../../widgets/toastService'
import { GeofenceAlertSwitchController } from './geofenceAlertSwitchController'
import { listEvents } from './geofenceEvents'
import { WarningConfirmSheet } from './WarningConfirmSheet'

/** Switches the alerts of all places. */
export function AlertsHeader() {
  const alerts = useHolder(GeofenceAlertSwitchController)
  const { enabled } = useHolderState(alerts)
  const { turn, askToTurnOff } = useAlertPrompts()
  // A failed save comes with enabled set back to what the service was last known to hold, so the
  // switch returns without help and just the message is left to show.
  useHolderListener(alerts, next => {
    if (next.kind === 'GeofenceAlertSaveFailed') ToastService.show(failureText(next.error))
  })
  return (
    <div className="m-16 flex min-h-60 shrink-0 items-center justify-between gap-8 rounded-12 border border-line bg-white px-16">
      <p className="medium-14">Geo-fence alerts are {enabled ? 'ON' : 'OFF'}</p>
      <ToggleSwitch
        label="Geo-fence alerts"
        value={enabled}
        onToggle={on => {
          // Reports the tap itself, so it is sent even if the owner then answers No.
          listEvents.alertsSwitched(on)
          if (on) turn(true)
          else askToTurnOff()
        }}
      />
    </div>
  )
}

const turnOff = {
  title: 'Turn  Geofence off?',
  message: 'You will stop getting alerts.',
  confirmText: 'Yes',
}
const turnOn = {
  title: 'Geo-fence notifications are OFF!',
  message: 'Would you like to turn them on?',
  confirmText: 'Turn on',
}

export function useAlertPrompts() {
  const navigator = useNavigator()
  const alerts = useHolder(GeofenceAlertSwitchController)
  const turn = (enabled: boolean) => alerts.add({ kind: 'GeofenceAlertSaveRequested', enabled })
  // The title of the question names the prompt in the events, so changing that text changes what
  // is reported. Without an onCancel, No just closes the sheet, which is enough for turning off:
  // the alerts were on and stay on.
  const ask = (question: typeof turnOff, onConfirm: () => void, onCancel = () => {}) => {
    const answered = (button: Parameters<typeof listEvents.alertPromptAnswered>[1]) =>
      listEvents.alertPromptAnswered(question.title, button)
    listEvents.alertPromptShown(question.title)
    // The handlers below use prompt before this assignment is complete, which works because they
    // run on a tap, after the sheet has been returned.
    const prompt = showTransparentBottomSheet(
      navigator,
      <WarningConfirmSheet
        {...question}
        onConfirm={() => {
          answered('yes_btn')
          onConfirm()
          prompt.close()
        }}
        onCancel={() => {
          answered('no_btn')
          prompt.close()
          // Comes after the sheet has been closed, since it may leave the page or the whole
          // module.
          onCancel()
        }}
        onClose={() => answered('close_btn')}
      />,
    )
  }
  return {
    turn,
    askToTurnOff: () => ask(turnOff, () => turn(false)),
    /** An owner who doesn't want to goes on as he meant to. */
    askToTurnOn: (goOn: () => void) => ask(turnOn, () => turn(true), goOn),
  }
}
