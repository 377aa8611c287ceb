import type { EventDetails } from '../../core/analytics'
import { TrackingAnalytics } from '../trackingAnalytics'

const onScreen = (screen: string) => ({
  opened: (category = '') =>
    TrackingAnalytics.trackScreenView(screen, { category, vehicleId: null }),
  clicked: (category: string, name: string, details: EventDetails = {}) =>
    TrackingAnalytics.trackClick(category, name, { screen, vehicleId: null, ...details }),
  viewed: (category: string, name: string, details: EventDetails = {}) =>
    TrackingAnalytics.trackView(category, name, { screen, vehicleId: null, ...details }),
})

const list = onScreen('geofence_list_screen')
const map = onScreen('add_geofence_screen')
const search = onScreen('geo_search_screen')
const onboarding = onScreen('geofence_onboarding')

export const listEvents = {
  opened: () => list.opened(),
  back: () => list.clicked('top_nav', 'back_btn'),
  explained: () => list.clicked('top_nav', 'know_geofence'),
  adding: () => list.clicked('bottom_nav', 'add_geofence'),
  editing: (name: string) => list.clicked('places_card', 'edit_btn', { entity: idOf(name) }),
  deleting: (name: string) => {
    list.clicked('places_card', 'delete_btn', { entity: idOf(name) })
    list.viewed('delete_geofence', 'pop_up_view')
  },
  deleted: () => list.clicked('delete_geofence', 'delete_btn', { entity: '' }),
  kept: () => list.clicked('delete_geofence', 'no_btn'),
  deletePromptClosed: () => list.clicked('delete_geofence', 'close_btn'),
  alertsSwitched: (on: boolean) =>
    list.clicked('top_nav', 'toggle_btn', { pairs: { value: on ? 'on' : 'off' } }),
  alertPromptShown: (value: string) =>
    list.viewed('geofence_alerts', 'pop_up_view', { pairs: { value } }),
  alertPromptAnswered: (value: string, button: 'yes_btn' | 'no_btn' | 'close_btn') =>
    list.clicked('geofence_alerts', button, { pairs: { value } }),
}

const idOf = (name: string) => `geofence_id:${name}`

export const mapEvents = {
  opened: () => map.opened(),
  formShown: () => map.viewed('add_geofence_details', 'pop_up_view'),
  mapTapped: () => map.clicked('map_view', 'map_search_location'),
  searching: () => map.clicked('map_view', 'search_btn'),
  saving: (radius: number, other: string | null, type: string | null) =>
    map.clicked('add_geofence_details', 'save_geofence_btn', {
      pairs: { radius, other: other ?? '', type: type ?? '' },
    }),
  back: () => map.clicked('top_nav', 'back_btn'),
  explained: () => map.clicked('top_nav', 'know_geofence'),
}

export const searchEvents = {
  opened: () => search.opened('search_popup'),
  fieldTapped: () => search.clicked('top_nav', 'search_input'),
  explained: () => search.clicked('top_nav', 'know_geofence'),
}

/** Suggested places stand in the panel of the map, or on a search screen. */
export const suggestionEvents = (inPanel: boolean) => {
  const screen = inPanel ? map : search
  const category = inPanel ? 'bottom_nav' : 'top_nav'
  const picked = (pairs: object) =>
    screen.clicked(category, 'geo_recommendations_select', { pairs: { ...pairs } })
  return {
    shown: (count: number) => screen.viewed(category, 'geo_recommendations', { pairs: { count } }),
    /** `index` counts from 1. */
    picked: (index: number) => picked({ index, currentloc: 'n' }),
    positionPicked: () => picked({ currentLoc: 'y' }),
  }
}

export const onboardingEvents = {
  opened: () => onboarding.opened(),
  videoOpened: () => onboarding.clicked('', 'geo_video'),
  videoClosed: (percent_seen: string, dismissType: string) =>
    onboarding.clicked('', 'geo_video_terminate', { pairs: { percent_seen, dismissType } }),
  adding: () => onboarding.clicked('', 'add_geofence'),
}
