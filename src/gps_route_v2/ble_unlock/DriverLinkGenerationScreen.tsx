import { Provide, useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { launchContext } from '../launchContext'
import { LiveVehicleMapController } from '../live/map/liveVehicleMapController'
import { CloseButtonBar } from '../live/menus/CloseButtonBar'
import { useTrackingRoutes } from '../routes'
import { DriverLinkForm } from './DriverLinkForm'
import { DriverLinkController, type DriverLinkState } from './driverLinkController'
import { StatusView } from './StatusView'
import { driverLinkEvents } from './unlockEvents'
import { unlockText } from './unlockTexts'

/** The owner is far from the truck: its driver gets a link that unlocks the engine. */
export function DriverLinkGenerationScreen() {
  const { currentLocation } = useHolder(LiveVehicleMapController)
  const { vId, vNo } = launchContext()
  const truck = { vehicleId: vId ?? 0, vehicleNo: vNo ?? '--', macId: currentLocation.macId }
  return (
    <Provide holders={[[DriverLinkController, () => new DriverLinkController(truck)]]}>
      <DriverLinkPage />
    </Provide>
  )
}

function DriverLinkPage() {
  const link = useHolder(DriverLinkController)
  const state = useHolderState(link)
  useOpened(() => driverLinkEvents.formShown(false))
  useHolderListener(link, next => {
    const result = sendResult(next)
    if (result) driverLinkEvents.result(result.number, result.isSent)
    else driverLinkEvents.formShown(next.kind === 'DriverLinkResendRequested')
    if (next.kind === 'DriverLinkInvalidNumber') driverLinkEvents.invalidNumber(next.number)
  })
  const result = sendResult(state)
  return (
    <PageFrame appBar={<CloseButtonBar />}>
      {result ? <DriverLinkResultSheet {...result} /> : <DriverLinkForm />}
    </PageFrame>
  )
}

type SendResult = { number: string; isSent: boolean; failure?: unknown }

/** Only a link to a number has a result to show; WhatsApp shows its own. */
function sendResult(state: DriverLinkState): SendResult | undefined {
  if (state.kind !== 'DriverLinkSucceeded' && state.kind !== 'DriverLinkFailed') return undefined
  const { number } = state
  if (number === undefined) return undefined
  return state.kind === 'DriverLinkFailed'
    ? { number, isSent: false, failure: state.failure }
    : { number, isSent: true }
}

const RESULT_MS = 3000

function DriverLinkResultSheet({ number, isSent, failure }: SendResult) {
  const { replace } = useTrackingRoutes()
  const link = useHolder(DriverLinkController)
  useOpened(() => {
    if (!isSent) return
    const read = setTimeout(() => replace('driverLinkShared', { slideIn: true }), RESULT_MS)
    return () => clearTimeout(read)
  })
  const resend = () => {
    driverLinkEvents.resend()
    link.add({ kind: 'RequestResend' })
  }
  return (
    <div role="status" className="flex min-h-full flex-col">
      <div className="flex grow items-center justify-center">
        {isSent ? StatusView.linkSent(number) : StatusView.linkSendFailed(number, failure)}
      </div>
      {!isSent && (
        <div className="p-16">
          <AppButton.filled label={unlockText('gps_vd_ubl_op_resend_link')} onTap={resend} />
        </div>
      )}
    </div>
  )
}
