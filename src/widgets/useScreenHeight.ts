import { useSyncExternalStore } from 'react'

/** In pixels, also after the phone was turned. */
export const useScreenHeight = () => useSyncExternalStore(onResize, () => innerHeight)

function onResize(listener: () => void) {
  addEventListener('resize', listener)
  return () => removeEventListener('resize', listener)
}
