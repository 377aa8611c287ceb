export type LatLng = { lat: number; lng: number }

/** Zooms count as on maps with 256-px tiles. Bearing and tilt are degrees. */
export type MapCamera = { target: LatLng; zoom: number; bearing: number; tilt: number }

/** An address (a data URL too) of a picture, drawn `width` CSS pixels wide. */
export type MarkerPicture = {
  source: string
  width: number
  /** Written on the picture, `up` pixels above its lower edge. All numbers share ten digits. */
  number?: { value: number; up: number }
}

type MapObject = { id: string }

export type MapMarker = MapObject & {
  position: LatLng
  /** A plain red pin unless given. */
  picture?: MarkerPicture
  /** The point of the picture that stands on the position; the middle of its lower edge unless given. */
  anchor?: 'center' | 'bottom'
  /** Degrees clockwise from north. A picture with a rotation turns with the map, others stay upright. */
  rotation?: number
  /** `MapController.moveMarker` moves it. It lies above all others, and shows before the map does. */
  moves?: boolean
  /** Lies below the others. Otherwise markers cover those north of them. */
  isLow?: boolean
  /** Gets the marker's position at the moment of the tap. Without it the tap goes to what lies below. */
  onTap?: (position: LatLng) => void
}

export type MapPolyline = MapObject & {
  points: readonly LatLng[]
  color: string
  width: number
  /** Lengths of dash and gap in pixels. */
  dash?: readonly [number, number]
}

export type MapCircle = MapObject & {
  center: LatLng
  /** Metres. */
  radius: number
  fill: string
  stroke?: { color: string; width: number }
  /** Without it the tap goes to what lies below. */
  onTap?: () => void
}
