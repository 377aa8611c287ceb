/*
 * Holds everything the visit form knows and moves it from step to step as events arrive. Lists
 * load through one shared path that lets a newer question replace an older one, and each choice
 * clears whatever depended on it. ValidateBooking checks the form and fetches the price;
 * CreateOrder needs that price and then places the order. Each change is emitted as a whole new
 * state whose kind names what has just happened, so listeners can react to the step as well as to
 * the data.
 */
import type { ErrorField } from '../../core/enums'
import { isUncertain, type KeptPayment, Payments } from '../../core/payments'
import { follow } from '../../core/rest/changes'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import { EscalationRepository } from '../api/escalationRepository'
import type {
  AreaSearchResult,
  EscalationCity,
  EscalationOrderResult,
  EscalationState,
  PaymentFlowDetails,
  VisitDaySlot,
  VisitTimeSlot,
} from '../api/escalations'
import { orderVisit, visitPayment } from './placedOrders'
import { missingField, orderRequest, priceOf } from './visitOrder'

/** One of the lists that the owner chooses from. */
export type Loaded<Item> =
  | { status: 'none' | 'loading'; items: readonly Item[] }
  | { status: 'loaded'; items: readonly Item[] }
  | { status: 'failed'; items: readonly Item[]; failure: unknown }

/**
 * The keys double as names: #load writes its result under the name it is given, and #searches
 * files the running request under it.
 */
type Lists = {
  days: Loaded<VisitDaySlot>
  times: Loaded<VisitTimeSlot>
  states: Loaded<EscalationState>
  cities: Loaded<EscalationCity>
  areas: Loaded<AreaSearchResult>
}

type Choices = {
  day?: VisitDaySlot
  time?: VisitTimeSlot
  state?: EscalationState
  city?: EscalationCity
  area: string
  driverNumber: string
}

export type VisitBookingEvent =
  | { kind: 'LoadDaySlots' | 'LoadTimeSlots' | 'LoadStates' | 'LoadCities' | 'LoadKnownLocations' }
  | { kind: 'SelectDaySlot'; day: VisitDaySlot }
  | { kind: 'SelectTimeSlot'; time: VisitTimeSlot }
  | { kind: 'SelectState'; state: EscalationState }
  | { kind: 'SelectCity'; city: EscalationCity }
  | { kind: 'SearchAreas' | 'BookingAddressResolved'; text: string }
  | { kind: 'EnterDriverNumber'; number: string }
  | { kind: 'ValidateBooking' | 'CreateOrder' }

type Step =
  | 'BookingInitial'
  | 'BookingLoading'
  | 'BookingLoaded'
  | 'BookingChanged'
  | 'BookingFieldError'
  | 'PaymentDetailsReady'
  | 'PaymentDetailsMissing'
  | 'PaymentDetailsFailed'
  | 'PaymentInDoubt'
  | 'OrderCreated'
  | 'OrderFailed'

export type VisitBookingState = Lists &
  Choices & {
    /** What has just happened. */
    kind: Step
    /** What the owner still has to fill in. */
    error: ErrorField
    /** The price is being asked for, or the visit ordered. */
    isBusy: boolean
    /**
     * Set by a successful validation and kept afterwards. CreateOrder reads it without a check, so
     * it must not be sent before PaymentDetailsReady.
     */
    payment?: PaymentFlowDetails
    order?: EscalationOrderResult
    /** Nobody knows yet how it went. */
    doubtful?: KeptPayment
    /** Why the latest order or price failed. */
    failure?: unknown
  }

/**
 * Shared by all lists that have not been asked for, so it must never be changed in place.
 */
const empty = { status: 'none', items: [] } as const
const nothingChosen = { area: '', driverNumber: '' }

/** Collects what an installer's visit needs, and orders it. */
export class EscalationBookingController extends StateHolder<VisitBookingEvent, VisitBookingState> {
  /**
   * One controller for each list, so that a new area search cancels the previous one but leaves
   * the cities loading.
   */
  #searches: Partial<Record<keyof Lists, AbortController>> = {}
  /**
   * Known locations are kept after the first fetch that finds any; an empty answer is asked for
   * again next time.
   */
  #known: readonly AreaSearchResult[] = []

  constructor() {
    super({
      kind: 'BookingInitial',
      ...{ days: empty, times: empty, states: empty, cities: empty, areas: empty },
      ...nothingChosen,
      error: 'none',
      isBusy: false,
    })
  }

  get shownAreas(): readonly AreaSearchResult[] {
    return this.state.areas.items
  }

  override close(): void {
    super.close()
    // Covers the lists only. The price request is given this.closed as its signal instead.
    for (const search of Object.values(this.#searches)) search.abort()
  }

  protected async onEvent(event: VisitBookingEvent): Promise<void> {
    const { state } = this
    switch (event.kind) {
      case 'LoadDaySlots':
        return this.#load('days', EscalationRepository.fetchDaySlots)
      case 'SelectDaySlot':
        return this.#selectDay(event.day)
      case 'LoadTimeSlots':
        // Needs a chosen day that has a date. #selectDay asks for times only in that case, and a
        // retry comes after it.
        return this.#load('times', end => EscalationRepository.fetchTimeSlots(state.day!.dt!, end))
      case 'SelectTimeSlot':
        this.#choose({ time: event.time })
        // The states don't depend on the day or time, so they load with the first chosen time
        // only. After a failure the status is 'failed', not 'none', and a new attempt needs
        // LoadStates.
        return state.states.status === 'none' ? this.#loadStates() : undefined
      case 'LoadStates':
        return this.#loadStates()
      case 'SelectState':
        // City and address belong to the old state, so both go before the new state's cities are
        // asked for.
        this.#choose({ state: event.state, city: undefined, area: '' })
        return this.#loadCities()
      case 'LoadCities':
        return this.#loadCities()
      case 'SelectCity':
        return this.#choose({ city: event.city, area: '' })
      case 'LoadKnownLocations':
        return this.#loadKnownAreas()
      case 'SearchAreas':
        return this.#searchAreas(event.text)
      case 'BookingAddressResolved':
        return this.#choose({ area: event.text })
      case 'EnterDriverNumber':
        // Goes past #choose on purpose of the error: typing a number leaves a shown error in
        // place, while the other choices clear it.
        return this.#turn('BookingChanged', { driverNumber: event.number })
      case 'ValidateBooking':
        return this.#validate()
      case 'CreateOrder':
        return this.#order()
    }
  }

  #loadStates = () => this.#load('states', EscalationRepository.fetchStates)
  #loadCities = () => {
    const stateId = this.state.state?.id ?? 0
    return this.#load('cities', end => EscalationRepository.fetchCities(stateId, end))
  }

  /** A truck that is away can't be visited: the form begins anew. */
  async #selectDay(day: VisitDaySlot) {
    if (day.dt !== null) {
      // The day has to be in the state first, because LoadTimeSlots reads its date from there. The
      // chosen time belonged to the previous day and is dropped.
      this.#choose({ day, time: undefined })
      return this.onEvent({ kind: 'LoadTimeSlots' })
    }
    // Running requests end before the lists are emptied; a late answer would otherwise fill one of
    // them again.
    for (const search of Object.values(this.#searches)) search.abort()
    this.#turn('BookingFieldError', {
      ...{ times: empty, states: empty, cities: empty, areas: empty },
      ...{ day, time: undefined, state: undefined, city: undefined, ...nothingChosen },
      error: 'date',
    })
  }

  #loadKnownAreas = () =>
    this.#load('areas', async end => {
      if (!this.#known.length) this.#known = await EscalationRepository.fetchKnownLocations(end)
      return this.#known
    })

  #searchAreas(text: string) {
    // Short texts show the known locations: "De" does, "Del" starts a search. Clearing the field
    // therefore brings the known ones back.
    if (text.length < 3) return this.#loadKnownAreas()
    const stateId = this.state.state?.id ?? 0
    return this.#load('areas', end => EscalationRepository.searchAreas(stateId, text, end))
  }

  async #validate() {
    if (this.state.isBusy) return
    const error = missingField(this.state)
    if (error !== 'none') return this.#turn('BookingFieldError', { error })
    this.#turn('BookingLoading', { error, isBusy: true })
    try {
      const payment = await EscalationRepository.fetchPaymentFlowDetails(this.closed)
      // The form can change while the price is on its way, so it is checked again. If another day
      // was chosen meanwhile, the time is gone and the step ends with the error 'time' instead of
      // a price.
      const goneMeanwhile = missingField(this.state)
      if (goneMeanwhile !== 'none')
        return this.#turn('BookingFieldError', { error: goneMeanwhile, isBusy: false })
      // A price of 0 is a price and leads on to a free visit; only null counts as missing.
      const hasPrice = payment !== null && payment.packageDTO.price !== null
      if (hasPrice) this.#turn('PaymentDetailsReady', { payment, isBusy: false })
      else this.#turn('PaymentDetailsMissing', { isBusy: false })
    } catch (failure) {
      this.#turn('PaymentDetailsFailed', { failure, isBusy: false })
      // The state has already left isBusy, so the form stays usable; a failure that is no
      // CallFailure is then passed on to whoever runs the event.
      if (!(failure instanceof CallFailure)) throw failure
    }
  }

  async #order() {
    if (this.state.isBusy || Payments.isOpening()) return
    const payment = this.state.payment!
    const price = priceOf(payment)
    this.#turn('BookingLoading', { isBusy: true })
    // A priced visit looks at the latest payment for this truck first. If its outcome is
    // uncertain, no order is placed and the owner is told; a free visit skips the question.
    const begun = price > 0 ? await visitPayment() : undefined
    if (begun && isUncertain(begun))
      return this.#turn('PaymentInDoubt', { doubtful: begun, isBusy: false })
    // Set once a failure has been reported. An order that arrives after it still completes a free
    // visit, but with a price of 500 it is ignored, so the owner isn't led to payment unasked.
    let isInDoubt = false
    await follow(
      orderVisit(orderRequest(this.state), price),
      order => {
        if (isInDoubt && price > 0) return // it waits for the next "Pay"
        this.#turn('OrderCreated', { order, payment, isBusy: false })
      },
      failure => {
        isInDoubt = true
        this.#turn('OrderFailed', { failure, isBusy: false })
      },
    )
  }

  /** The latest question counts: answers to older ones are dropped. */
  async #load<Name extends keyof Lists>(
    name: Name,
    ask: (end: AbortSignal) => Promise<Lists[Name]['items']>,
  ) {
    // Aborting the older request first makes its own signal tell it that its answer no longer
    // counts.
    this.#searches[name]?.abort()
    const { signal } = (this.#searches[name] = new AbortController())
    this.#turn('BookingLoading', { [name]: { status: 'loading', items: [] } })
    try {
      const items = await ask(signal)
      if (!signal.aborted) this.#turn('BookingLoaded', { [name]: { status: 'loaded', items } })
    } catch (failure) {
      // A replaced or cancelled request fails silently, as the list may already belong to a newer
      // question.
      if (signal.aborted) return
      this.#turn('BookingLoaded', { [name]: { status: 'failed', items: [], failure } })
      if (!(failure instanceof CallFailure)) throw failure
    }
  }

  #choose(choice: Partial<Choices>) {
    this.#turn('BookingChanged', { ...choice, error: 'none' })
  }

  /**
   * The kind is spread last, so changes can never override the step that is named here.
   */
  #turn(kind: Step, changes: Partial<VisitBookingState>) {
    this.emit({ ...this.state, ...changes, kind })
  }
}
