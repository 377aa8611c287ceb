import { Geolocation } from '@capacitor/geolocation'
import type { LatLng } from './map/mapObjects'

/** 'refused for good': the phone won't ask again, only its settings can allow it. */
export type LocationAnswer =
  | { kind: 'found'; position: LatLng }
  | { kind: 'refused' | 'refused for good' | 'switched off' | 'no answer' }

const READING_MS = 15_000
/** The owner's answers to the phone's questions included. Some web views never answer at all. */
const PATIENCE_MS = 60_000

/** Where the phone is. The phone asks for permission, or to switch location on, if need be. */
export function currentPosition(): Promise<LocationAnswer> {
  return new Promise(resolve => {
    setTimeout(resolve, PATIENCE_MS, { kind: 'no answer' })
    void read().then(resolve)
  })
}

async function read(): Promise<LocationAnswer> {
  try {
    const { coords } = await Geolocation.getCurrentPosition({
      enableHighAccuracy: true,
      timeout: READING_MS,
    })
    return { kind: 'found', position: { lat: coords.latitude, lng: coords.longitude } }
  } catch (error) {
    const reason = reasonOf(error)
    return { kind: reason === 'refused' ? await howRefused() : reason }
  }
}

async function howRefused(): Promise<'refused' | 'refused for good' | 'switched off'> {
  try {
    const { location } = await Geolocation.checkPermissions()
    return location === 'denied' ? 'refused for good' : 'refused'
  } catch (error) {
    return reasonOf(error) === 'switched off' ? 'switched off' : 'refused'
  }
}

function reasonOf(error: unknown): 'refused' | 'switched off' | 'no answer' {
  switch ((error as { code?: string | number }).code) {
    case 'OS-PLUG-GLOC-0003':
    case 1: // a browser's
      return 'refused'
    case 'OS-PLUG-GLOC-0007':
    case 'OS-PLUG-GLOC-0009':
    case 'OS-PLUG-GLOC-0017':
      return 'switched off'
    default:
      return 'no answer'
  }
}
