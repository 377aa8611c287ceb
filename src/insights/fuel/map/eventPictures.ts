import { baseStyles } from '../../../platform/map/baseStyle'
import { MapController } from '../../../platform/map/mapController'
import { loadMapLibrary } from '../../../platform/map/mapLibrary'
import type { LatLng } from '../../../platform/map/mapObjects'
import { EVENT_ZOOM } from './eventPosition'

/** A map that takes longer to come is given up. */
const PATIENCE_MS = 20_000
/** Once nobody has asked for so long, the map gives its memory back. */
const QUIET_MS = 10_000

let studio: ReturnType<typeof openStudio> | undefined
let closing: ReturnType<typeof setTimeout>
let last: Promise<unknown> = Promise.resolve()

/**
 * The address of a picture of the map around a place. One map out of sight takes them all, one by one:
 * browsers keep only a few maps. Who no longer needs his picture aborts the signal.
 */
export function takeMapPicture(target: LatLng, signal: AbortSignal): Promise<string> {
  const taken = last.then(async () => {
    signal.throwIfAborted()
    clearTimeout(closing)
    try {
      return await take(target)
    } catch (error) {
      closeStudio()
      throw error
    } finally {
      closing = setTimeout(closeStudio, QUIET_MS)
    }
  })
  last = taken.catch(() => {})
  return taken
}

async function take(target: LatLng): Promise<string> {
  const { controller, map } = await (studio ??= openStudio(target))
  controller.moveCamera({ target })
  await new Promise<void>((resolve, reject) => {
    map.onceComplete(resolve)
    setTimeout(reject, PATIENCE_MS, new Error('The map does not come'))
  })
  return map.picture().toDataURL('image/jpeg', 0.85)
}

async function openStudio(target: LatLng) {
  const { DrawnMap } = await loadMapLibrary()
  const box = document.createElement('div')
  // As wide as any preview gets: who shows less of it cuts both sides off.
  box.style.cssText = 'position:fixed;right:100%;width:max(480px,100vw);height:180px'
  document.body.append(box)
  const controller = new MapController({ target, zoom: EVENT_ZOOM })
  const map = new DrawnMap(box, controller, {
    tapMoving: () => false,
    onTap: () => {},
    onCameraRest: () => {},
  })
  void map.base.show(baseStyles.normal)
  return { box, controller, map }
}

function closeStudio() {
  const closed = studio
  studio = undefined
  closed?.then(
    ({ box, map }) => {
      map.remove()
      box.remove()
    },
    () => {},
  )
}
