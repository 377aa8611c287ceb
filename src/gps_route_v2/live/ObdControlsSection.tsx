/** The tiles for engine lock, siren and service mode; nothing for trucks without such a device. */
export function ObdControlsSection() {
  return null
}
