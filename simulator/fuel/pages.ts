/** The pages of the report as the maker's page service describes them. */
export const pages = {
  // Each page is a function, so that consts further down, such as eventCards, are read only when a
  // page is asked for. A plain object here would read them while the module loads, before they
  // have a value. The key of a component matches a field in the reply of its section's endpoint:
  // 'fault' and 'tank' are the two fields that fuel/tank returns.
  fuelSensorPage: () => ({
    event: viewOf('fuel_sensor'),
    header: header('fuel/header'),
    main: [
      {
        name: 'tank',
        type: 'sensorInfo',
        api: api('fuel/tank'),
        components: [
          {
            name: 'sensorStatus',
            key: 'fault',
            elements: [
              element('title'),
              element('subtitle'),
              element('textButton', {
                onClickAction: { type: 'call', route: '18001234567' },
                event: clickOf('call_support'),
              }),
            ],
          },
          {
            name: 'usageDetails',
            key: 'tank',
            elements: ['image', 'title', 'subtitleMain', 'subtitleExtra', 'imageOverlayText'].map(
              name => element(name),
            ),
          },
        ],
      },
      {
        name: 'latest',
        type: 'recentEvents',
        api: api('fuel/latest'),
        components: [
          {
            name: 'section',
            key: 'title',
            elements: [
              element('sectionTitle'),
              element('textButton', {
                onClickAction: { type: 'navigate', route: 'fuelEventsPage' },
                event: clickOf('all_events'),
              }),
            ],
          },
          gap(12),
          eventCards,
        ],
      },
      {
        name: 'usage',
        type: 'analytics',
        api: api('fuel/usage'),
        components: [
          { name: 'section', key: 'title', elements: [element('sectionTitle')] },
          ...['used', 'distance', 'mileage'].map(key => ({
            name: 'miscellaneousCard',
            key,
            elements: [element('desc'), element('dataPoint'), element('dataPointSuffix')],
          })),
          gap(16),
          {
            name: 'graphIndicators',
            type: 'horizontal_list_view',
            key: 'colours',
            elements: [element('labelColor'), element('labelText')],
          },
          { name: 'lineGraph', key: 'graph' },
          gap(16),
          {
            name: 'primaryFlatButton',
            key: 'more',
            elements: [element('text')],
            onClickAction: { type: 'navigate', route: 'fuelItineraryPage' },
            event: clickOf('itinerary'),
          },
        ],
      },
    ],
  }),

  // The 'count' field is false in the reply when the period has no events, while eventCards then
  // still gets one placeholder entry to show.
  fuelEventsPage: () => ({
    event: viewOf('fuel_events'),
    header: header('fuel/header'),
    main: [
      {
        name: 'events',
        type: 'events',
        style: { color: '0xFFFFFFFF' },
        api: api('fuel/events'),
        components: [
          { name: 'eventDivider', key: 'count', elements: [element('text')] },
          gap(12),
          eventCards,
        ],
      },
    ],
  }),

  // The five element names must stay equal to the fields that the itinerary endpoint gives for
  // each stretch. The arrow function in `map` hands on the name alone, so the index does not
  // arrive as `more`.
  fuelItineraryPage: () => ({
    event: viewOf('fuel_itinerary'),
    header: header('fuel/header'),
    main: [
      {
        name: 'itinerary',
        type: 'events',
        style: { color: '0xFFFFFFFF' },
        api: api('fuel/itinerary'),
        components: [
          {
            name: 'itnCard',
            type: 'vertical_list_view',
            key: 'stretches',
            elements: ['icon', 'title', 'desc', 'subtitle', 'dataPoint'].map(name => element(name)),
          },
        ],
      },
    ],
  }),
}

/** Most elements have their value under their own name. */
const element = (name: string, more = {}) => ({ name, key: name, ...more })

/**
 * Needs no key, because it shows nothing from a reply.
 */
const gap = (height: number) => ({ name: 'sizedBox', style: { height } })

/**
 * One template for both kinds of entry: a real event fills the elements from 'icon' onwards, and
 * the single entry of an empty period fills only the two placeholder ones. It is built while the
 * module loads, so `element`, a const, must stand above it; clickOf is a function declaration and
 * may stand below.
 */
const eventCards = {
  name: 'eventCard',
  type: 'vertical_list_view',
  key: 'events',
  elements: [
    ...['icon', 'title', 'desc', 'subtitle', 'dataPoint', 'marker'].map(name => element(name)),
    element('eventMap', { event: clickOf('event_map') }),
    element('divider', { style: { height: 1, color: '0xFFEBEDF1' } }),
    ...['addnInfoText', 'addnInfoSub', 'addnDataPoint'].map(name => element(name)),
    ...['emptyPlaceHolderTitle', 'emptyPlaceHolderSubtitle'].map(name => element(name)),
  ],
}

/**
 * The endpoint must match a route of the service: 'fuel/tank' becomes /rest/palvex/fuel/tank.
 * '$vehicleId' goes out as it stands, and whoever reads the description has to put the truck's id
 * in its place, since the service looks up the truck by it.
 */
function api(endpoint: string) {
  return {
    endpoint: `/rest/palvex/${endpoint}`,
    method: 'GET',
    queryParams: [{ key: 'vehicleId', value: '$vehicleId' }],
  }
}

/**
 * The component has no key, because the header endpoint returns title and subtitle at the top of
 * its reply and not under a field of their own.
 */
function header(endpoint: string) {
  const elements = [element('title'), element('subtitle')]
  return { api: api(endpoint), components: [{ name: 'header', elements }] }
}

function viewOf(screen_name: string) {
  return { event_name: 'screen_view', event_action: 'view', screen_name }
}

/**
 * The screen is the same for every click, also for the map of eventCards, which two pages share.
 */
function clickOf(event_name: string) {
  return { event_name, event_action: 'click', event_category: 'report', screen_name: 'fuel_sensor' }
}
