/** What the owner can open from the host's home. */
export const features = [
  { key: 'gps_route', name: 'Track vehicle' },
  { key: 'khata', name: 'Ledger' },
  { key: 'buynsell', name: 'Buy and sell trucks' },
  { key: 'vehicle_score', name: 'Safety score' },
  { key: 'fuel_sensor', name: 'Fuel sensor' },
  { key: 'ticket_status_revamp', name: 'Help' },
  { key: 'full_page_banner', name: 'Stories' },
  { key: 'calendar_view', name: 'Share location till' },
] as const

/**
 * A union of the literal keys above, such as 'khata'. Without `as const` they would widen to
 * string, and a misspelt key would pass unnoticed.
 */
export type FeatureKey = (typeof features)[number]['key']
