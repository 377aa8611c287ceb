/** Kinds that several modules share. */

export type FontWeightEnum =
  'w100' | 'w200' | 'w300' | 'w400' | 'w500' | 'w600' | 'w700' | 'w800' | 'w900'
export type TextColorEnum = 'white' | 'black'

/**
 * The keys are for code, the values are the texts at run time: imgClick gives 'img_click'. "as
 * const" keeps each value a literal type instead of string.
 */
export const TruckViewedEventEnum = {
  callButton: 'call_btn',
  whatsappButton: 'whatsapp_btn',
  paperButton: 'paper_btn',
  imgClick: 'img_click',
  cardView: 'card_view',
} as const

export const SellScreenMessageTypeEnum = {
  listingView: 'Listing view',
  photo: 'photo',
  docs: 'docs',
  contacts: 'contacts',
} as const

export type VideoUploadStatus = 'success' | 'failed'

export const TruckSearchType = {
  typeAhead: 'TYPEAHEAD',
  trending: 'TRENDING',
  unknown: 'UNKNOWN',
} as const

/**
 * Key and value differ here: search is 'src' and none is 'na', so comparing with the key's name
 * would not match.
 */
export const TruckResultEventType = {
  filter: 'filter',
  search: 'src',
  filterAndSearch: 'filter_src',
  none: 'na',
} as const

export const NearByDataEnum = {
  nearByVehicles: 'Nearby vehicles',
  nearByPumps: 'Nearby fuel pumps',
  nearByPoliceStation: 'Nearby police station',
} as const
/**
 * The type shares its name with the object but holds the keys: 'nearByVehicles' fits it, 'Nearby
 * vehicles' does not. Indexing the object with it gives the text.
 */
export type NearByDataEnum = keyof typeof NearByDataEnum

/**
 * The values follow no single pattern: chatWidget keeps its suffix in 'chat_widget', headingWidget
 * loses it in 'heading'. They can't be derived from the keys.
 */
export const WidgetTypeEnum = {
  headingWidget: 'heading',
  ticketWidget: 'ticket',
  oldIssuesButtonWidget: 'old_issue_button',
  issuesListWidget: 'issues_list',
  chatWidget: 'chat_widget',
  unknown: 'unknown',
} as const

export type ViewTypeEnum = 'fullView' | 'smallView'
export type SectionEnum = 'headerSection' | 'storySection'
export type MediaTypeEnum = 'image' | 'video'
export type ComponentTypeEnum = 'button' | 'other' | 'playButton' | 'text' | 'thumbnail'
export type OverlayType = 'rectangle'
export type ProgressIndicatorStatus = 'start' | 'stop'
export type SellerAnalyticsTileType = 'idle' | 'negative' | 'positive'
export type FormViewType = 'asEdit' | 'asEntry'
export type SearchType = 'asBrand'
export type CardValidity =
  | 'kmValid'
  | 'lengthValid'
  | 'truckImageValid'
  | 'truckLocationValid'
  | 'truckSpecsValid'
  | 'userValid'
/**
 * Not the card validity names with another ending: truckLocationValid stands beside
 * locationSelected, and priceSelected has no partner. Swapping the suffix would give wrong names.
 */
export type CardSelection =
  | 'imagesSelected'
  | 'kmSelected'
  | 'lengthSelected'
  | 'locationSelected'
  | 'priceSelected'
  | 'truckSpecsSelected'
export type FormErrorStatus =
  'noDataFound' | 'otherVehicleListed' | 'someOtherError' | 'vehicleListed' | 'wrongFormat'
export type ScreenNameEnum = 'buyScreen' | 'helpScreen' | 'savedScreen' | 'sellScreen'
export type CarousalMediaType = 'image' | 'video'
export type TruckVideoErrorType = 'videoNotUploaded'
export type BluetoothServiceError =
  'connectionTimeout' | 'permissionError' | 'scanError' | 'scanTimeout'
/**
 * This union and the two after it share no member, so a value from the three together still tells
 * progress, success and error apart.
 */
export type LinkProgress = 'linkGenProgress' | 'linkSendProgress'
export type LinkSuccess = 'sendSuccess' | 'whatsappSuccess'
export type LinkError = 'linkGenError' | 'linkSendError'
export type PermissionResult = 'allGrant' | 'anyDenied' | 'anyPermanentlyDenied'
export type CardStates = 'disabled' | 'selected' | 'unselected'
export type DropDownType = 'area' | 'city' | 'state'
/**
 * No error is the text 'none', which is truthy, so a check has to compare with it rather than test
 * for an empty value.
 */
export type ErrorField = 'city' | 'date' | 'driverNumber' | 'none' | 'state' | 'time'
export type GeoFenceScreenEntryType = 'asEdit' | 'asEntry'
export type GeoFenceApiHitType = 'createPost' | 'updatePut'
export type DateRange = 'TODAY' | 'YESTERDAY' | 'MULTI_DAYS' | 'DATE_RANGE'
export type ScreenStatus = 'linkExpire' | 'somethingWentWrong' | 'success'
export type BottomSheetImageEnum =
  | 'dcm'
  | 'geofence'
  | 'insights'
  | 'navigate'
  | 'nearBy'
  | 'none'
  | 'parking'
  | 'relay'
  | 'reports'
  | 'share'
  | 'theftReport'
  | 'vehicleScore'
  | 'viewPumps'
/**
 * Overlaps the image names above without being part of them: 'playRoute' and 'routeHistory' are
 * only here, so a value can't be passed on as the other type.
 */
export type BottomSheetTopPanelImageEnum =
  'navigate' | 'none' | 'playRoute' | 'routeHistory' | 'share'
export type BottomSheetObdEnum = 'alarm' | 'engine' | 'none' | 'service'
export type MapHelperIconEnum = 'mapType' | 'trafficView' | 'zoomType'
export type RelayStatusEnum = 'activating' | 'deactivating' | 'off' | 'on'
/**
 * 'lock', 'locking' and 'locked' are separate states, and 'unlock' contains 'lock' too. Compare
 * whole values, not parts of them.
 */
export type ObdStatusEnum = 'lock' | 'locked' | 'locking' | 'tryToLock' | 'unlock'
/**
 * Holds every relay status as well, so a relay status can be assigned to it. The other way fails
 * because of 'none' and 'turningOFF'.
 */
export type StatusEnum = 'activating' | 'deactivating' | 'none' | 'off' | 'on' | 'turningOFF'
export type RelaySpeedEnum = 'risk' | 'safe'
export type OBDResponseStatus = 'error' | 'obdDone' | 'obdNoInfo'
export type ShareViaEnum = 'app'
export type RoutingData =
  | 'driverBLEUnlockFlow'
  | 'geofence'
  | 'installerVisit'
  | 'playRoute'
  | 'vehicleDetail'
  | 'vehicleHistory'
export type PostLinkSentStatus = 'failedToSendLink' | 'successfullySentLink'
export type DashboardType = 'asBoxes' | 'asList'
export type FlowEnum = 'newFlow' | 'oldFlow'
export type QVToastAlignment = 'top' | 'bottom'
