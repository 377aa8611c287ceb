import type { MarkerPicture } from './mapObjects'
import plainPin from './plainPin.svg'

export const plainPicture: MarkerPicture = { source: plainPin, width: 27 }
