/** The pictures on disk, by their address. Page and worker both read it. */
export function openPictureDisk(): Promise<Cache> {
  return caches.open('pictures')
}
