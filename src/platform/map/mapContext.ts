import { createContext } from 'react'
import type { MapController } from './mapController'

/** The map that a view over it belongs to. */
export const MapContext = createContext<MapController>(null!)
