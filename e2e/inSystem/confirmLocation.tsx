/*
 * Puts up a small page from which the real area screen can be opened, with a booking that needs no
 * service for its areas. The page and the area screen share one StandInBooking: the screen sends
 * it events, and the address it takes over shows on the page. The launch context is loaded and the
 * services are registered before anything is rendered.
 */
import type { AreaSearchResult } from '../../src/gps_route_v2/api/escalations'
import { registerTrackingServices } from '../../src/gps_route_v2/api/trackingRepository'
import type { VisitBooking } from '../../src/gps_route_v2/confirmLocation/visitAddress'
import { loadLaunchContext } from '../../src/gps_route_v2/launchContext'
import { useTrackingRoutes } from '../../src/gps_route_v2/routes'
import { generateTrackingRoute } from '../../src/gps_route_v2/routeTable'
import { show } from '../../src/stage'
import { ModulePages } from '../../src/toolkit/ModulePages'
import { Provide, useHolder, useHolderState } from '../../src/toolkit/scope'
import { StateHolder } from '../../src/toolkit/stateHolder'

/** Opens, within the simulated host, a page that asks for the address of a visit. */
export function openBooking() {
  return show(async () => {
    const { baseUrl, headerMap } = await loadLaunchContext()
    registerTrackingServices({ baseUrl, headers: headerMap })
    return (
      <Provide holders={[[StandInBooking, () => new StandInBooking()]]}>
        <ModulePages first={{ view: <BookingPage /> }} routes={generateTrackingRoute} />
      </Provide>
    )
  })
}

function BookingPage() {
  const booking = useHolder(StandInBooking)
  // The returned state isn't needed; the call ties the page to the holder, whose address is read
  // below.
  useHolderState(booking)
  const { open } = useTrackingRoutes()
  const chooseArea = () => {
    // An empty text puts both known areas back in the list, so an earlier search leaves no trace
    // when the screen opens.
    booking.add({ kind: 'SearchAreas', text: '' })
    open('areaScreen', { booking })
  }
  return (
    <main className="absolute inset-0 bg-white p-24">
      <button type="button" className="medium-16" onClick={chooseArea}>
        Choose the area
      </button>
      <p data-testid="address">{booking.address}</p>
    </main>
  )
}

const known = ['Transport Nagar', 'Bus Stand'].map((area, i) => ({
  city: 'Jaipur',
  state: 'Rajasthan',
  pid: String(i),
  a: `${area}, Jaipur`,
  alat: 26.9,
  alon: 75.8,
  sid: 1,
}))

/**
 * Taken from the real booking's add, so a change of its events shows up here as a type error.
 */
type BookingEvent = Parameters<VisitBooking['add']>[0]

/** Knows two areas, and finds those that hold the text from three letters on. */
class StandInBooking extends StateHolder<BookingEvent, { kind: string }> {
  shownAreas: readonly AreaSearchResult[] = known
  address = ''

  constructor() {
    super({ kind: 'KnownLocationsLoaded' })
  }

  protected onEvent({ kind, text }: BookingEvent) {
    if (kind === 'BookingAddressResolved') {
      // The address is set before the state is emitted, so whoever reacts to the state reads the
      // new one.
      this.address = text
      return this.emit({ kind: 'AreaSelected' })
    }
    // Every other event counts as a search. Upper and lower case differ: "Bus" finds one area,
    // "bus" none, and "Jai" both, as each ends in Jaipur.
    this.shownAreas = text.length < 3 ? known : known.filter(({ a }) => a.includes(text))
    this.emit({ kind: 'AreaSearchDone' })
  }
}
