import { launchContext } from '../launchContext'
import { TrackingAnalytics } from '../trackingAnalytics'

const { trackClick, trackView, trackScreenView } = TrackingAnalytics

export type TrackScreen = 'vehicle_details_history' | 'play_route'

/** What the owner does on a screen to choose the days that it shows. */
export const windowEvents = (screen: TrackScreen) => ({
  opened: () => {
    trackScreenView(screen, { vehicleId: String(launchContext().vId ?? 0) })
    trackMap(screen, true)
  },
  shown: (onMap: boolean) => {
    trackScreenView(screen, { vehicleId: null })
    trackMap(screen, onMap)
  },
  chosen: (filter: string) => trackClick('top_nav', 'filter_select', { screen, pairs: { filter } }),

  calendarOpened: () => trackView('calender_popup', 'calender_popup_view', { screen }),
  calendarClosed: () => trackClick('calender_popup', 'cross_btn', { screen }),
  rangeApplied: (from: Date, to: Date) =>
    trackClick('calender_popup', 'submit_btn', {
      screen,
      pairs: { from_time: from.getTime(), to_time: to.getTime() },
    }),
  timeOpened: () => trackView('time_popup', 'time_popup_view', { screen }),
  timeClosed: () => trackClick('time_popup', 'cross_btn', { screen }),
  timePicked: (time: Date) =>
    trackClick('time_popup', 'submit_btn', { screen, pairs: { time_value: time.getTime() } }),
})

const trackMap = (screen: TrackScreen, available: boolean) =>
  trackView('', `${screen}_screen_view`, {
    screen,
    pairs: { map_available: available ? 'y' : 'n' },
  })

const HISTORY = { screen: 'vehicle_details_history' }

export const historyEvents = {
  ...windowEvents('vehicle_details_history'),
  back: () => TrackingAnalytics.trackBackClick(HISTORY.screen),
  itineraryOpened: () => trackClick('view_itinerary', 'itinerary_details', HISTORY),
  backToMap: () => trackClick('view_itinerary', 'map_view_btn', HISTORY),
  tabChosen: (tab: string) =>
    trackClick('view_itinerary', 'filter_btn', { ...HISTORY, pairs: { filter_value: tab } }),
  reportOpened: () => trackClick('view_itinerary', 'download_btn', HISTORY),
  savingPlace: (variant: boolean) =>
    trackClick('view_itinerary', 'save_location', { ...HISTORY, pairs: { variant } }),
  savedPlaceTapped: (variant: boolean) =>
    trackClick('view_itinerary', 'saved_location', { ...HISTORY, pairs: { variant } }),
  truckTapped: () => trackClick('map_view', 'vehicle_select', HISTORY),
  satelliteSwitched: (value: boolean) =>
    trackClick('map_view', 'satellite_click', { ...HISTORY, pairs: { value } }),
  truckLocated: () => trackClick('map_view', 'event_locate_truck_map', HISTORY),
  playRoute: () => trackClick('map_view', 'play_route_btn', HISTORY),
  warningSeen: () => trackView('top_banner', 'penalty_banner_view', HISTORY),
  warningClosed: () => trackClick('top_banner', 'cross_btn', HISTORY),
}

const PLAY = { screen: 'play_route' }
const oldWindow = { ...PLAY, pairs: { map_available: 'n' } }

export const playbackEvents = {
  ...windowEvents('play_route'),
  back: () => TrackingAnalytics.trackBackClick(PLAY.screen),
  played: () => trackClick('bottom_nav', 'play_btn', PLAY),
  paused: () => trackClick('bottom_nav', 'pause_btn', PLAY),
  moved: () => trackClick('bottom_nav', 'progress_btn', PLAY),
  speedChosen: (times: number) =>
    trackClick('bottom_nav', 'speed_change', { ...PLAY, pairs: { multiplier: `${times}x` } }),
  satelliteSwitched: (value: boolean) =>
    trackClick('map_view', 'satellite_click', { ...PLAY, pairs: { value } }),
  oldWindowClosed: () => trackClick('', 'close_btn', oldWindow),
  itineraryInstead: () => trackClick('', 'view_itinerary_btn', oldWindow),
}
