export type LatLng = { lat: number; lng: number }

/** Zooms count as on maps with 256-px tiles. Bearing and tilt are degrees. */
export type MapCamera = { target: LatLng; zoom: number; bearing: number; tilt: number }

export type MapRegion = { southWest: LatLng; northEast: LatLng }

/** An address (a data or object URL too) or the bytes of a picture, drawn `width` CSS pixels wide. */
export type MarkerPicture = { source: string | Blob; width: number }

/** Objects of one kind lie above each other by `z`, then in the order given. */
type MapObject = { id: string; z?: number }

export type MapMarker = MapObject & {
  position: LatLng
  /** A plain red pin unless given. */
  picture?: MarkerPicture
  /** The point of the picture that stands on the position; the middle of its lower edge unless given. */
  anchor?: 'center' | 'bottom'
  /** Degrees clockwise from north. A picture with a rotation turns with the map, others stay upright. */
  rotation?: number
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
