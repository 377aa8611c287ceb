/** The truck's condition at a glance, above the map's buttons. */
export function VehicleHeaderCard() {
  return null
}
