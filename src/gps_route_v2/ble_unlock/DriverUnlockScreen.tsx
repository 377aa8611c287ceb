/*
 * Takes the driver from an opened link to an unlocked engine. The link's arguments are parsed
 * first, then its token is checked, and only a valid token brings up the Bluetooth part, which
 * asks for permission, has Bluetooth switched on, connects and shows the unlock button. Two
 * holders share the work: one talks to the tracker, the other checks the token and reports, and
 * the tracker's reply passes from the first to the second through a callback. Listeners start the
 * next step or change the route, while the rendered state just picks the view.
 */
import { useState } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { ReportDriverDeviceResponseUseCase } from '../api/useCases'
import { launchContext } from '../launchContext'
import { useTrackingRoutes } from '../routes'
import { BleUnlockController, type BleUnlockState } from './bleUnlockController'
import { BluetoothPermissionHelper } from './bluetoothPermissionHelper'
import { DriverConnectingView } from './DriverConnectingView'
import { DriverUnlockView } from './DriverUnlockView'
import { type DriverUnlockArgs, driverUnlockArgs } from './driverUnlockArgs'
import { MacAddress } from './macAddress'
import { StatusScreenPage } from './StatusScreenPage'
import { UnlockStatusPanel } from './UnlockStatusPanel'
import { UnlockCommandController } from './unlockCommandController'
import { driverUnlockEvents } from './unlockEvents'
import { unlockText } from './unlockTexts'
import { useLocationSwitch } from './useLocationSwitch'

/** A driver beside the truck unlocks its engine with the link that the owner sent. */
export function DriverUnlockScreen() {
  const link = driverUnlockArgs(launchContext().filter)
  // Made here and not inside Provide, because the reply callback below needs the same instance
  // that the children get. The state initializer keeps one instance over all renders, and the hook
  // has to stand before the early return.
  const [commands] = useState(
    () => new UnlockCommandController(ReportDriverDeviceResponseUseCase.call),
  )
  if (!link) return <StatusScreenPage status="somethingWentWrong" />
  const target = { vehicleId: link.vId, macId: link.macId }
  // BleUnlockController calls this before it emits BleReplyReceived, and also after its page has
  // closed, so the report must not depend on anything mounted below.
  const takeReply = (reply: string) => commands.reportReply(target, reply)
  return (
    <Provide
      holders={[
        [BleUnlockController, () => new BleUnlockController(takeReply)],
        [UnlockCommandController, () => commands],
      ]}
    >
      <DriverUnlock link={link} />
    </Provide>
  )
}

function DriverUnlock({ link }: { link: DriverUnlockArgs }) {
  const { replace } = useTrackingRoutes()
  const commands = useHolder(UnlockCommandController)
  // UnlockReported is kept from rendering: it would make isValid false and put the loader in place
  // of the Bluetooth view just before the listener replaces the route.
  const state = useHolderState(commands, next => next.kind !== 'UnlockReported')
  const showExpired = () => {
    driverUnlockEvents.linkExpired()
    replace('statusScreen', { status: 'linkExpire' })
  }

  useOpened(() => commands.add({ kind: 'VerifyDriverToken', token: link.token }))
  useHolderListener(commands, next => {
    switch (next.kind) {
      case 'UnlockReported':
        driverUnlockEvents.ended(true)
        return replace('statusScreen', { status: 'success' })
      case 'UnlockRequestFailed':
        return driverUnlockEvents.ended(false)
      case 'DriverTokenChecked':
        return next.isValid ? driverUnlockEvents.linkValid() : showExpired()
    }
  })

  if (state.kind === 'UnlockRequestFailed') {
    const { request, error } = state
    // Without a request to send again, retry stays undefined and StatusScreenPage leaves its
    // button out.
    const retry = request && (() => commands.add(request))
    return <StatusScreenPage status="somethingWentWrong" failure={error} onRetry={retry} />
  }
  // False for a refused token too, so the loader stays up while showExpired changes the route.
  const isValid = state.kind === 'DriverTokenChecked' && state.isValid
  return (
    <PageFrame>
      {isValid ? <DriverBluetooth link={link} onExpired={showExpired} /> : <LoadView />}
    </PageFrame>
  )
}

function DriverBluetooth({ link, onExpired }: { link: DriverUnlockArgs; onExpired: () => void }) {
  const navigator = useNavigator()
  const ble = useHolder(BleUnlockController)
  const state = useHolderState(ble, shouldRebuildBleView)
  const deviceAddress = MacAddress.withColons(link.macId)
  // Serves the first attempt and both retries. If the controller doesn't know Bluetooth to be on,
  // it follows the adapter again, and the adapter state that comes back leads to another connect.
  const connect = () => ble.add({ kind: 'BleConnectRequested', deviceAddress })

  // Permission comes before everything else: BlePermissionGranted makes the controller follow the
  // adapter, and its first BleAdapterState sets off the listener below. A refusal leaves the
  // module, as nothing here works without Bluetooth.
  useOpened(() => {
    void BluetoothPermissionHelper.checkAndRequest(navigator).then(isAllowed => {
      if (isAllowed) ble.add({ kind: 'BlePermissionGranted' })
      else navigator.leaveModule()
    })
  })
  // This is the loop that moves the connection on. Off asks for Bluetooth to be switched on; on
  // starts the search. If switching on fails, the controller emits BleFailed with permissionError,
  // which shows the sheet with its own button.
  useHolderListener(ble, next => {
    switch (next.kind) {
      case 'BleAdapterState':
        if (!next.isOn) return ble.add({ kind: 'BleTurnOnRequested' })
        driverUnlockEvents.bluetoothOn()
        return connect()
      case 'BleScanning':
        return driverUnlockEvents.connecting()
    }
  })

  // Idle and a switched-off adapter fall to the default and show nothing. The four failure reasons
  // without a case of their own, such as scanTimeout, share the general retry view.
  switch (state.kind) {
    case 'BleScanning':
      return <DriverConnectingView vehicleNumber={launchContext().vNo ?? '--'} />
    case 'BleConnected':
      return <DriverUnlockView deviceAddress={deviceAddress} link={link} onExpired={onExpired} />
    case 'BleFailed':
      if (state.reason === 'permissionError') return <BluetoothOffSheet />
      if (state.reason === 'locationOff') return <LocationOff onLocation={connect} />
      return <ConnectionFailed onRetry={connect} />
    default:
      return null
  }
}

/** What is shown stays while the device is found, while it answers, and when Bluetooth is on again. */
export function shouldRebuildBleView(next: BleUnlockState, previous: BleUnlockState): boolean {
  switch (next.kind) {
    case 'BleDeviceFound':
    case 'BleReplyReceived':
      return false
    case 'BleAdapterState':
      // Coming on gives false, so a failure view stays until BleScanning replaces it. Going off
      // gives true after BleConnected, for example, which takes the unlock button away, but false
      // straight after BleIdle, where nothing is shown yet.
      return !next.isOn && previous.kind !== 'BleIdle'
    default:
      return true
  }
}

/**
 * No connect is needed after the button: once Bluetooth is on, the adapter state reaches the
 * listener in DriverBluetooth, which connects.
 */
function BluetoothOffSheet() {
  const ble = useHolder(BleUnlockController)
  useOpened(driverUnlockEvents.bluetoothRefused)
  const turnOn = () => {
    driverUnlockEvents.turnOn()
    ble.add({ kind: 'BleTurnOnRequested' })
  }
  return (
    <Failure
      title={unlockText('gps_vd_ubl_dr_ble_adapter_off')}
      button={unlockText('gps_vd_ubl_dr_turn_on')}
      onButton={turnOn}
    />
  )
}

/**
 * useLocationSwitch is a hook although it is called within the JSX, so it has to run on every
 * render. It returns the button's handler and is given connect to go on with.
 */
function LocationOff({ onLocation }: { onLocation: () => void }) {
  useOpened(driverUnlockEvents.failed)
  return (
    <Failure
      title={unlockText('gps_vd_ubl_dr_location_off')}
      subtitle={unlockText('gps_vd_ubl_dr_location_off_sub')}
      button={unlockText('gps_vd_ubl_dr_turn_on')}
      onButton={useLocationSwitch(onLocation)}
    />
  )
}

function ConnectionFailed({ onRetry }: { onRetry: () => void }) {
  useOpened(driverUnlockEvents.failed)
  const retry = () => {
    driverUnlockEvents.retry()
    onRetry()
  }
  return (
    <Failure
      title={unlockText('gps_vd_ubl_dr_ble_connection_fail_title')}
      subtitle={unlockText('gps_vd_ubl_dr_ble_connection_fail_subtitle')}
      button={unlockText('gps_vd_ubl_dr_retry')}
      onButton={retry}
    />
  )
}

type FailureProps = { title: string; subtitle?: string; button: string; onButton: () => void }

/**
 * The rest object holds just title and subtitle, which is what UnlockStatusPanel.failure takes;
 * that is called as a plain function, not as a component.
 */
const Failure = ({ button, onButton, ...texts }: FailureProps) => (
  <div className="flex min-h-full flex-col p-16">
    <div className="flex grow items-center justify-center">{UnlockStatusPanel.failure(texts)}</div>
    <AppButton.filled label={button} onTap={onButton} />
  </div>
)
