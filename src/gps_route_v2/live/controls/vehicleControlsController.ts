import type {
  BottomSheetObdEnum,
  OBDResponseStatus,
  ObdStatusEnum,
  StatusEnum,
} from '../../../core/enums'
import { RestError } from '../../../core/rest/apiResult'
import { inFront } from '../../../platform/foreground'
import { isOnline } from '../../../platform/network'
import { StateHolder } from '../../../toolkit/stateHolder'
import { failureText } from '../../../widgets/LoadView'
import { tellOwner } from '../../../widgets/tellOwner'
import { ToastService } from '../../../widgets/toastService'
import type { ObdChangeRequest } from '../../api/deviceCommands'
import { currentOwner } from '../../api/trackingRepository'
import { ChangeObdFeatureUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { OFFLINE, PendingCommand } from './pendingCommand'

/** What the truck's device controls. The menus call the siren an alarm. */
export type ObdFeatureKey = Exclude<BottomSheetObdEnum, 'none'>

export type VehicleControlsEvent =
  | { kind: 'PrepareServiceDays' | 'ObdCommandTimedOut' }
  | { kind: 'SelectServiceDay'; index: number }
  /** `on` is what the owner was asked, as the truck may have changed meanwhile. */
  | { kind: 'ToggleSiren' | 'ToggleServiceMode'; on: boolean }
  /** With the truck's speed in km/h. */
  | { kind: 'ToggleEngineLock'; on: boolean; speed: number }
  | {
      kind: 'VehicleFeatureUpdate'
      /** As the services tell them. */
      statuses: Partial<Record<ObdFeatureKey, StatusEnum>>
      /** km/h. */
      speedLimit?: number
      /** Seconds. */
      durations?: number[]
    }

export type VehicleControlsState =
  | { kind: 'VehicleControlsInitial' | 'VehicleControlsUpdated' | 'ServiceDaysShown' }
  | { kind: 'ObdCommandNoNetwork'; feature: ObdFeature['name']; order: string }

const PATIENCE_MS = 120_000
const DAY_SECONDS = 86_400
/** Index of the choice that unfolds the others when there are many. */
const MORE_DAYS = 2

/** Engine lock, siren and service mode of the opened truck. */
export class VehicleControlsController extends StateHolder<
  VehicleControlsEvent,
  VehicleControlsState
> {
  readonly features: Readonly<Record<ObdFeatureKey, ObdFeature>>
  /** Above it an engine lock waits for the truck to slow down. km/h. */
  speedLimit = 30
  #days: { label: string; seconds: number }[] = []
  /** So many seconds of service mode the owner has chosen. */
  #chosenTime?: number
  #daysFolded = false
  #lockWaits = false

  constructor() {
    super({ kind: 'VehicleControlsInitial' })
    const onTimedOut = () => this.add({ kind: 'ObdCommandTimedOut' })
    this.features = {
      engine: new ObdFeature('lock_engine', 'engine-lock', onTimedOut),
      alarm: new ObdFeature('siren', 'siren', onTimedOut),
      service: new ObdFeature('service_mode', 'service', onTimedOut),
    }
  }

  /** What the owner can do about the engine, or what he waits for. */
  get lockState(): Exclude<ObdStatusEnum, 'locked'> {
    const { isOn, command, isAccepted } = this.features.engine
    if (isOn) return 'unlock'
    if (!command.isPending || !isAccepted) return 'lock'
    return this.#lockWaits ? 'tryToLock' : 'locking'
  }

  get shownDayLabels(): string[] {
    const labels = this.#days.map(({ label }) => label)
    return this.#daysFolded ? [...labels.slice(0, MORE_DAYS), '+ More days'] : labels
  }

  /** Index of the chosen time for service mode. It stays what he chose when the menus come anew. */
  get selectedDay(): number | undefined {
    const index = this.#days.findIndex(({ seconds }) => seconds === this.#chosenTime)
    return index < 0 ? undefined : index
  }

  get canSubmit(): boolean {
    return this.#days.length === 0 || this.selectedDay !== undefined
  }

  protected onEvent(event: VehicleControlsEvent) {
    switch (event.kind) {
      case 'VehicleFeatureUpdate':
        this.#update(event)
        return this.emit({ kind: 'VehicleControlsUpdated' })
      case 'ObdCommandTimedOut':
        return this.emit({ kind: 'VehicleControlsUpdated' })
      case 'PrepareServiceDays':
        this.#daysFolded = this.#days.length > MORE_DAYS + 1
        this.#chosenTime = undefined
        return this.emit({ kind: 'ServiceDaysShown' })
      case 'SelectServiceDay':
        this.#selectDay(event.index)
        return this.emit({ kind: 'ServiceDaysShown' })
      case 'ToggleSiren':
        return this.#toggle(this.features.alarm, event.on)
      case 'ToggleServiceMode':
        return this.#toggleServiceMode(event.on)
      case 'ToggleEngineLock':
        this.#lockWaits = event.speed > this.speedLimit
        return this.#toggle(this.features.engine, event.on)
    }
  }

  #update({
    statuses,
    speedLimit,
    durations,
  }: Extract<VehicleControlsEvent, { kind: 'VehicleFeatureUpdate' }>) {
    for (const [key, status] of Object.entries(statuses))
      this.features[key as ObdFeatureKey].learn(status)
    this.speedLimit = speedLimit ?? this.speedLimit
    this.#days = durations?.map(dayChoice) ?? this.#days
  }

  #selectDay(index: number) {
    if (this.#daysFolded && index === MORE_DAYS) {
      this.#daysFolded = false
      this.#chosenTime = undefined
      return TrackingAnalytics.trackClick('bottom_sheet', 'more_days_view')
    }
    const chosen = this.#days[index]
    this.#chosenTime = chosen?.seconds
    TrackingAnalytics.trackClick('bottom_sheet', 'days_click', { pairs: { day: chosen?.label } })
  }

  #toggleServiceMode(on: boolean) {
    const chosen = on ? this.#days[this.selectedDay ?? -1] : undefined
    const day = chosen?.label ?? '0'
    TrackingAnalytics.trackClick('bottom_sheet', 'turn_on_click', { pairs: { day } })
    return this.#toggle(this.features.service, on, chosen?.seconds ?? 0)
  }

  async #toggle(feature: ObdFeature, on: boolean, duration?: number) {
    if (feature.isOn === on) return
    const { vNo } = launchContext()
    const owner = currentOwner()
    const { name, order } = feature
    const status = feature.isOn ? 'ON' : 'OFF'
    const stillCounts = feature.command.start()
    feature.isAccepted = false
    this.emit({ kind: 'VehicleControlsUpdated' })
    const answer = await this.#send({ type: feature.type, status, duration })
    if (!stillCounts()) return // the truck was faster
    if (answer === 'obdDone') {
      feature.isAccepted = true
      return this.emit({ kind: 'VehicleControlsUpdated' })
    }
    feature.command.end()
    if (answer === 'obdNoInfo' && !this.closed.aborted)
      return this.emit({ kind: 'ObdCommandNoNetwork', feature: name, order })
    this.emit({ kind: 'VehicleControlsUpdated' })
    const isLost = answer instanceof RestError
    const otherwise = (await isOnline()) ? 'Some error occurred!' : OFFLINE
    const reason = isLost ? failureText(answer) : otherwise
    await inFront()
    if (!this.closed.aborted) return ToastService.show(reason, 'center')
    // Another truck may be open by now.
    const outcome = isLost
      ? `You asked to ${order}. ${reason}`
      : `We’re not able to ${order} right now.`
    await tellOwner(owner, `${vNo}: ${outcome}`)
  }

  /** An error means that the truck may have got the command, or not. */
  async #send(request: Omit<ObdChangeRequest, 'vId'>): Promise<OBDResponseStatus | RestError> {
    try {
      const { vId } = launchContext()
      if (vId === null) throw new Error('The host named no vehicle')
      return await ChangeObdFeatureUseCase.call({ vId, ...request })
    } catch (error) {
      if (error instanceof RestError) return error
      reportError(error)
      return 'error'
    }
  }
}

const dayChoice = (seconds: number) => ({
  label: `${Math.floor(seconds / DAY_SECONDS)} day`,
  seconds,
})

const orders = {
  lock_engine: { on: 'lock the engine', off: 'unlock the engine' },
  siren: { on: 'turn ‘ON’ the siren', off: 'turn ‘OFF’ the siren' },
  service_mode: { on: 'turn ‘ON’ service mode', off: 'turn ‘OFF’ service mode' },
}

/** One function of the device: what the services last told of it, and a command that may change it. */
class ObdFeature {
  known: 'off' | 'on' | 'turningOFF' = 'off'
  readonly command: PendingCommand
  /** Whether the services have passed the command on. */
  isAccepted = false

  constructor(
    /** In analytics events. */
    readonly name: 'lock_engine' | 'siren' | 'service_mode',
    /** In commands. */
    readonly type: ObdChangeRequest['type'],
    onTimedOut: () => void,
  ) {
    this.command = new PendingCommand(PATIENCE_MS, onTimedOut)
  }

  /** Still on while it is being turned off. */
  get isOn(): boolean {
    return this.known !== 'off'
  }

  /** What the owner asks for when he switches it now. */
  get order(): string {
    return orders[this.name][this.isOn ? 'off' : 'on']
  }

  get status(): StatusEnum {
    if (!this.command.isPending) return this.known
    return this.isOn ? 'deactivating' : 'activating'
  }

  /** Any other state than before ends the command. */
  learn(status: StatusEnum): void {
    if (status !== 'on' && status !== 'off' && status !== 'turningOFF') return
    if (status === this.known) return
    this.known = status
    this.command.end()
  }
}
