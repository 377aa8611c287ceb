import { useEffect, useRef } from 'react'
import type { RelayStatusEnum } from '../../../core/enums'
import { answerOf, mayHaveArrived, RestError, unanswered } from '../../../core/rest/apiResult'
import { isOnline } from '../../../platform/network'
import { type OpenPage, useNavigator } from '../../../toolkit/navigator'
import { useHolder, useHolderListener } from '../../../toolkit/scope'
import { StateHolder } from '../../../toolkit/stateHolder'
import { useOpened } from '../../../toolkit/useOpened'
import { failureWords } from '../../../widgets/failureWords'
import { tellOwner } from '../../../widgets/tellOwner'
import type { RelayCommand } from '../../api/deviceCommands'
import { currentOwner } from '../../api/trackingRepository'
import { SetEngineRelayUseCase } from '../../api/useCases'
import type { StaticMenuItem } from '../../api/vehicleMenus'
import { launchContext } from '../../launchContext'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { showNetworkIssueSheet } from './NetworkIssueSheet'
import { OFFLINE, PendingCommand } from './pendingCommand'
import { RELAY_PATIENCE_MS, relaySession } from './relaySession'
import { RelayStatusController, type RelayStatusEvent } from './relayStatusController'

type UnderWay = 'activating' | 'deactivating'

export type RelayControlEvent =
  | { kind: 'SendRelayCommand'; status: UnderWay }
  | { kind: 'RelayCommandTimedOut' | 'RelayCommandRefused' }
  /** The truck's own word. */
  | { kind: 'MarkRelayOn' | 'MarkRelayOff' }
  /** What the menus tell; with the moment when a command that is still under way was sent. */
  | { kind: 'RelayTileRead'; status: RelayStatusEnum; sentAt?: number }

export type RelayControlState = {
  /** What the relay's tile in the menus has to show from now on. */
  tile?: TileChange
} & (
  | { kind: 'RelayControlInitial' | 'RelayCommandSending' | 'RelayCommandDone' }
  | { kind: 'RelayCommandFailed'; title: string; message: string }
)

type TileChange = Extract<RelayStatusEvent, { kind: 'RelayStateChanged' }>

/** The relay that cuts the engine's supply: while it is on, the truck stands. */
export class RelayControlController extends StateHolder<RelayControlEvent, RelayControlState> {
  /** By the last word of the services. A command under way is to change it. */
  #isOn?: boolean
  #command = new PendingCommand(RELAY_PATIENCE_MS, () => this.add({ kind: 'RelayCommandTimedOut' }))
  /** The call of the command under way failed, yet the truck may have got it. */
  #isDoubtful = false

  constructor() {
    super({ kind: 'RelayControlInitial' })
  }

  /** Unknown until the menus are loaded. */
  get relayStatus(): RelayStatusEnum | undefined {
    if (this.#isOn === undefined) return undefined
    if (this.#command.isPending) return this.#isOn ? 'deactivating' : 'activating'
    return this.#isOn ? 'on' : 'off'
  }

  protected onEvent(event: RelayControlEvent) {
    switch (event.kind) {
      case 'SendRelayCommand':
        return this.#send(event.status)
      case 'RelayCommandTimedOut':
        return this.emit({ kind: 'RelayCommandDone', tile: this.#tileBefore() })
      case 'RelayCommandRefused':
        return this.#refuse()
      case 'MarkRelayOn':
        return this.#learn(true, tileChange('activating', { confirmed: true }))
      case 'MarkRelayOff':
        return this.#learn(false, tileChange('deactivating', { confirmed: false }))
      case 'RelayTileRead':
        if (event.status === 'on' || event.status === 'off')
          return this.#learn(event.status === 'on')
        return this.#resume(event.status, event.sentAt)
    }
  }

  async #send(status: UnderWay) {
    const turnsOn = status === 'activating'
    if (this.#isOn === turnsOn) return // the truck was faster than the owner
    const { vId, vNo } = launchContext()
    const owner = currentOwner()
    if (vId === null) return this.#fail(failures[status])
    const stillCounts = this.#start(status)
    this.emit({ kind: 'RelayCommandSending', tile: tileChange(status) })
    if (!(await isOnline())) return this.#refuse(OFFLINE)
    if (vNo) void relaySession.remember(vNo, turnsOn)

    const failure = await failureOf({ vId, relayStatus: turnsOn ? 'stopVehicle' : 'startVehicle' })
    if (!stillCounts()) return // the truck was faster
    if (!failure) return this.emit({ kind: 'RelayCommandDone' })
    const words = wordsFor(status, failure)
    if (mayHaveArrived(failure)) {
      this.#isDoubtful = true
      this.#fail(words, this.#tileBefore())
    } else {
      this.#refuse()
      if (vNo && relaySession.forget(vNo, owner)) return
    }
    if (this.closed.aborted) await tellOwner(owner, `${vNo}: ${words.title}`)
  }

  #refuse(message?: string) {
    const status = this.relayStatus
    if (!isUnderWay(status)) return
    this.#command.end()
    const words = failures[status]
    this.#fail({ ...words, message: message ?? words.message }, this.#tileBefore())
  }

  /** A command that was sent before this screen was opened. */
  #resume(status: UnderWay, sentAt?: number) {
    if (!this.#command.isPending) {
      this.#start(status, sentAt)
      this.emit({ kind: 'RelayCommandDone' })
    } else if (this.#isDoubtful) {
      this.emit({ kind: 'RelayCommandDone', tile: this.#tileBefore() })
    }
  }

  #start(status: UnderWay, sentAt?: number) {
    this.#isOn = status === 'deactivating'
    this.#isDoubtful = false
    return this.#command.start(sentAt)
  }

  /** Any other state than before ends the command. */
  #learn(isOn: boolean, tile?: TileChange) {
    if (isOn === this.#isOn) return
    this.#isOn = isOn
    this.#command.end()
    this.emit({ kind: 'RelayCommandDone', tile })
  }

  #fail(words: Words, tile?: TileChange) {
    this.emit({ kind: 'RelayCommandFailed', ...words, tile })
  }

  #tileBefore() {
    return tileChange(this.#isOn ? 'deactivating' : 'activating', { revert: true })
  }
}

const isUnderWay = (status?: RelayStatusEnum): status is UnderWay =>
  status === 'activating' || status === 'deactivating'

const tileChange = (
  relayState: UnderWay,
  more?: Pick<TileChange, 'revert' | 'confirmed'>,
): TileChange => ({ kind: 'RelayStateChanged', relayState, ...more })

type Words = { title: string; message: string }

const failures: Record<UnderWay, Words> = {
  activating: {
    title: 'Unable to Turn ON Relay',
    message:
      'We’re not able to Turn ON Relay right now. Vehicle could be in a no network zone. Please try again in some time.',
  },
  deactivating: {
    title: 'Unable to Turn OFF Relay',
    message:
      'We’re not able to Turn OFF Relay. Vehicle could be in a no network zone. Please try again in some time.',
  },
}

/** Where the service has told nothing, the truck may have followed. */
function wordsFor(status: UnderWay, failure: unknown): Words {
  const isAnswered = failure instanceof RestError && failure.kind === 'status'
  if (isAnswered || !mayHaveArrived(failure)) return failures[status]
  const title = `Relay may be ${status === 'activating' ? 'ON' : 'OFF'}`
  return { title, message: failureWords.maybeDone }
}

/** Nothing once the service has accepted the command. */
async function failureOf(command: RelayCommand): Promise<unknown> {
  try {
    const { success } = answerOf(await SetEngineRelayUseCase.call(command))
    return success ? undefined : unanswered()
  } catch (error) {
    if (!(error instanceof RestError)) reportError(error)
    return error
  }
}

/** Keeps the relay, its tile in the menus and the live location in step, whichever sheet is open. */
export function useRelayStatus(): void {
  const navigator = useNavigator()
  const control = useHolder(RelayControlController)
  const menus = useHolder(RelayStatusController)
  const readTile = () => {
    const tile = menus.menuSet?.static_bottom_menu?.items.find(({ key }) => key === 'relay')
    const sentAt = menus.relayCommandSentAt
    if (tile) control.add({ kind: 'RelayTileRead', status: statusOf(tile), sentAt })
  }
  useOpened(readTile)
  useHolderListener(menus, readTile)
  useEffect(() => {
    return relaySession.onForget((vNo, owner) => {
      const isOurs = vNo === launchContext().vNo && owner.isSame(currentOwner())
      const isShown = isOurs && isUnderWay(control.relayStatus) // not while the menus load
      if (isShown) control.add({ kind: 'RelayCommandRefused' })
      return isShown
    })
  }, [control])
  const failure = useRef<OpenPage>(undefined)
  useHolderListener(control, next => {
    if (next.tile) menus.add(next.tile)
    if (next.kind === 'RelayCommandFailed')
      failure.current = showNetworkIssueSheet(navigator, next.title, next.message)
    // The truck has followed after all.
    else if (next.kind === 'RelayCommandDone' && !next.tile?.revert) failure.current?.close()
  })
  useLiveRelay()
}

/** Some trucks may never agree with their menus. */
const ASK_AGAIN_MS = 60_000

function statusOf({ status, text }: StaticMenuItem): RelayStatusEnum {
  if (status === 'ON') return 'on'
  if (status === 'OFF') return 'off'
  if (text === 'Activating') return 'activating'
  return text === 'Deactivating' ? 'deactivating' : 'off' // the device does not tell
}

/** The live location confirms a command. While it tells otherwise than the menus, they are asked anew. */
function useLiveRelay(): void {
  const control = useHolder(RelayControlController)
  const menus = useHolder(RelayStatusController)
  const live = useHolder(LiveVehicleMapController)
  const heard = useRef(live.currentLocation)
  const askedAt = useRef(0)
  useHolderListener(live, () => {
    const { currentLocation } = live
    const { fuelOn } = currentLocation
    if (currentLocation === heard.current || fuelOn === null) return // no news: the refresh failed
    heard.current = currentLocation
    const { relayStatus } = control
    if (isUnderWay(relayStatus))
      return control.add({ kind: fuelOn ? 'MarkRelayOff' : 'MarkRelayOn' })

    const agrees = relayStatus === undefined || relayStatus === (fuelOn ? 'off' : 'on')
    if (agrees || Date.now() - askedAt.current < ASK_AGAIN_MS) return
    askedAt.current = Date.now()
    menus.add({ kind: 'LoadRelayStatus', showLoading: false })
  })
}
