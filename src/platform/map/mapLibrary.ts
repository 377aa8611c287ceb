type MapLibrary = typeof import('./drawnMap')

const RETRY_MS = 5000

let loading: Promise<MapLibrary> | undefined

/** The script that draws maps is large. It comes with the first map, or before it where one is to come. */
export function loadMapLibrary(): Promise<MapLibrary> {
  loading ??= import('./drawnMap')
  loading.catch(() => {
    loading = undefined
  })
  return loading
}

/** Tries until the owner leaves the map. */
export async function mapLibraryFor(closed: AbortSignal): Promise<MapLibrary | undefined> {
  while (!closed.aborted) {
    const library = await loadMapLibrary().catch(() => undefined)
    if (library) return closed.aborted ? undefined : library
    await new Promise(later => setTimeout(later, RETRY_MS))
  }
}
