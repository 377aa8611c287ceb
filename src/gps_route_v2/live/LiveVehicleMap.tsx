/** The truck on the map, with its day and the owner's geofences. Fills the page. */
export function LiveVehicleMap() {
  return null
}
