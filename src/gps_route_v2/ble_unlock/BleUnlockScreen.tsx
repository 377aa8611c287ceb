import { RotateCcw } from 'lucide-react'
import { useState } from 'react'
import type { DeviceOrder } from '../../platform/bluetooth'
import { vibrate } from '../../platform/vibration'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { LoadView } from '../../widgets/LoadView'
import { OverlayToast } from '../../widgets/OverlayToast'
import { PageFrame } from '../../widgets/PageFrame'
import { ReportDeviceResponseUseCase } from '../api/useCases'
import { launchContext } from '../launchContext'
import { LiveVehicleMapController } from '../live/map/liveVehicleMapController'
import { CloseButtonBar } from '../live/menus/CloseButtonBar'
import { useTrackingRoutes } from '../routes'
import { BleUnlockController, type BleUnlockState } from './bleUnlockController'
import { BluetoothPermissionHelper } from './bluetoothPermissionHelper'
import { MacAddress } from './macAddress'
import { OwnerErrorPage } from './OwnerErrorPage'
import { RaiseTicketButton } from './RaiseTicketButton'
import { UnlockStatusPanel } from './UnlockStatusPanel'
import { UnlockCommandController, type UnlockTarget } from './unlockCommandController'
import { ownerUnlockEvents } from './unlockEvents'
import { unlockText } from './unlockTexts'
import { useLocationSwitch } from './useLocationSwitch'

/** The owner stands beside the truck and unlocks its engine with his own phone. */
export function BleUnlockScreen({ deviceAddress }: { deviceAddress: string }) {
  const target = { vehicleId: launchContext().vId, macId: MacAddress.withoutColons(deviceAddress) }
  const [commands] = useState(() => new UnlockCommandController(ReportDeviceResponseUseCase.call))
  const takeReply = (reply: string) => commands.reportReply(target, reply)
  return (
    <Provide
      holders={[
        [BleUnlockController, () => new BleUnlockController(takeReply)],
        [UnlockCommandController, () => commands],
      ]}
    >
      <OwnerUnlock target={target} deviceAddress={deviceAddress} />
    </Provide>
  )
}

function OwnerUnlock({ target, deviceAddress }: { target: UnlockTarget; deviceAddress: string }) {
  const page = usePage()
  const map = useHolder(LiveVehicleMapController)
  const commands = useHolder(UnlockCommandController)
  const state = useHolderState(commands, next => next.kind !== 'UnlockReported')
  useOpened(() => commands.add({ kind: 'FetchUnlockCommand', target }))
  useHolderListener(commands, next => {
    if (next.kind !== 'UnlockReported') return
    ownerUnlockEvents.unlocked()
    void vibrate(500)
    new OverlayToast().show(unlockText('gps_vd_ubl_op_unlock_success'))
    map.add({ kind: 'RefreshCurrentLocation' })
    page.close()
  })

  switch (state.kind) {
    case 'UnlockCommandLoaded':
    case 'UnlockRetry':
      return (
        <BluetoothUnlock
          deviceAddress={deviceAddress}
          command={state.command}
          canRetry={state.kind === 'UnlockCommandLoaded'}
        />
      )
    case 'UnlockRequestFailed': {
      const { request, error } = state
      const retry = request && (() => commands.add(request))
      return <OwnerErrorPage failure={error} onRetry={retry} />
    }
    default:
      return (
        <PageFrame appBar={<CloseButtonBar />}>
          <LoadView />
        </PageFrame>
      )
  }
}

type BluetoothUnlockProps = {
  deviceAddress: string
  command: DeviceOrder
  canRetry: boolean
}

function BluetoothUnlock({ deviceAddress, command, canRetry }: BluetoothUnlockProps) {
  const page = usePage()
  const navigator = useNavigator()
  const commands = useHolder(UnlockCommandController)
  const ble = useHolder(BleUnlockController)
  const state = useHolderState(ble, next => next.kind !== 'BleAdapterState' || !next.isOn)
  const connect = () => ble.add({ kind: 'BleConnectRequested', deviceAddress })

  useOpened(() => {
    void BluetoothPermissionHelper.checkAndRequest(navigator).then(isAllowed => {
      if (isAllowed) ble.add({ kind: 'BlePermissionGranted' })
      else page.close()
    })
  })
  useHolderListener(commands, next => {
    if (next.kind === 'UnlockRetry' && next.retriesLeft > 0) connect()
  })
  useHolderListener(ble, next => {
    switch (next.kind) {
      case 'BleAdapterState':
        if (next.isOn) {
          ownerUnlockEvents.bluetoothOn()
          return connect()
        }
        ownerUnlockEvents.bluetoothOff()
        return ble.add({ kind: 'BleTurnOnRequested' })
      case 'BleScanning':
        return ownerUnlockEvents.connecting()
      case 'BleConnected':
        return ble.add({ kind: 'BleWriteCommandRequested', deviceAddress, ...command })
      case 'BleFailed':
        if (next.reason !== 'permissionError') return
        ownerUnlockEvents.bluetoothRefused()
        return page.close()
    }
  })

  const failure = state.kind === 'BleFailed' && state.reason
  const isLocationOff = failure === 'locationOff'
  const hasFailed = failure && failure !== 'permissionError'
  return (
    <PageFrame
      appBar={<CloseButtonBar />}
      footer={
        hasFailed && (
          <div className="flex flex-col gap-12 p-16">
            {isLocationOff ? (
              <LocationOffButtons onLocation={connect} />
            ) : (
              <FailureButtons canRetry={canRetry} />
            )}
          </div>
        )
      }
    >
      {hasFailed && (isLocationOff ? locationOffPanel() : failurePanel())}
      {progressStates.has(state.kind) && UnlockStatusPanel.progress()}
    </PageFrame>
  )
}

const progressStates = new Set<BleUnlockState['kind']>([
  'BleScanning',
  'BleDeviceFound',
  'BleConnected',
  'BleReplyReceived',
])

const failurePanel = () =>
  UnlockStatusPanel.failure({
    title: unlockText('gps_vd_ubl_op_ble_connection_fail'),
    subtitle: unlockText('gps_vd_ubl_op_make_sure_device_close'),
  })

const locationOffPanel = () =>
  UnlockStatusPanel.failure({
    title: unlockText('gps_vd_ubl_op_location_off'),
    subtitle: unlockText('gps_vd_ubl_op_location_off_sub'),
  })

function LocationOffButtons({ onLocation }: { onLocation: () => void }) {
  const turnOn = useLocationSwitch(onLocation)
  const enableDriver = useDriverLink()
  useOpened(ownerUnlockEvents.failed)
  return (
    <>
      <AppButton.filled label={unlockText('gps_vd_ubl_op_turn_on_location')} onTap={turnOn} />
      <AppButton.outlined label={unlockText('gps_vd_ubl_op_enable_driver')} onTap={enableDriver} />
    </>
  )
}

/** The driver may be nearer to the truck. */
function useDriverLink() {
  const { replace } = useTrackingRoutes()
  return () => {
    ownerUnlockEvents.enableDriver()
    replace('driverLinkGeneration')
  }
}

/** After the second failure a ticket takes the place of one more try. */
function FailureButtons({ canRetry }: { canRetry: boolean }) {
  const commands = useHolder(UnlockCommandController)
  const enableDriver = useDriverLink()
  useOpened(ownerUnlockEvents.failed)
  const retry = () => {
    ownerUnlockEvents.retry()
    commands.add({ kind: 'RetryUnlock' })
  }
  return (
    <>
      <AppButton.filled label={unlockText('gps_vd_ubl_op_enable_driver')} onTap={enableDriver} />
      {canRetry ? (
        <AppButton.outlined
          label={unlockText('gps_vd_ubl_op_retry')}
          leading={<RotateCcw size={15} aria-hidden />}
          className="border-ink text-ink"
          onTap={retry}
        />
      ) : (
        <RaiseTicketButton />
      )}
    </>
  )
}
