import { format, getMonth } from 'date-fns'
import type { MarkerPicture } from '../platform/map/mapObjects'

export const TrackingMapHelper = {
  /** The truck seen from above, heading north. Its colour tells whether it drives. */
  truckIconForStatus(mode: string | null): MarkerPicture {
    if (mode === 'STOPPAGE') return truckPictures.red
    return mode === 'DRIVING' || mode === 'RUNNING' ? truckPictures.green : truckPictures.gray
  },

  /** A pin with the stoppage's number; stoppages inside a geofence have their own colour. */
  drawnMarker(number: number, geofenced: boolean): MarkerPicture {
    return {
      ...(geofenced ? stopPins.geofenced : stopPins.plain),
      number: { value: number, up: 26 },
    }
  },

  /** The number of a stoppage on a played route. */
  numberedStopMarker(number: number): MarkerPicture {
    return { ...stopDisc, number: { value: number, up: 17.5 } }
  },

  /** "3 - 9 Mar", "28 Feb - 3 Mar" */
  dateRangeLabel(start: Date, end: Date): string {
    const isOneMonth = getMonth(start) === getMonth(end)
    return `${format(start, isOneMonth ? 'd' : 'd MMM')} - ${format(end, 'd MMM')}`
  },
}

const stopPins = { plain: stopPin('#d33636'), geofenced: stopPin('#0066ff') }

const stopDisc = svgPicture(
  35,
  `<svg xmlns="http://www.w3.org/2000/svg" width="70" height="70" viewBox="0 0 70 70">
    <circle cx="35" cy="35" r="34" fill="#f44336" stroke="white" stroke-width="2"/>
  </svg>`,
)

const truckPictures = {
  red: truckPicture('#d33636', '#a02020'),
  green: truckPicture('#248e28', '#17661b'),
  gray: truckPicture('#8a8f98', '#62666e'),
}

function truckPicture(body: string, cab: string): MarkerPicture {
  return svgPicture(
    26,
    `<svg xmlns="http://www.w3.org/2000/svg" width="52" height="116" viewBox="0 0 52 116">
      <rect x="3" y="33" width="46" height="80" rx="5" fill="black" opacity=".18"/>
      <rect x="5" y="5" width="42" height="29" rx="9" fill="${cab}" stroke="white" stroke-width="2"/>
      <path d="M10 13q16-7 32 0l-2 8H12z" fill="#d7e9f7"/>
      <path d="M1 17h5v8H1zM46 17h5v8h-5z" fill="${cab}"/>
      <rect x="21" y="31" width="10" height="8" fill="#3c4046"/>
      <rect x="5" y="37" width="42" height="74" rx="4" fill="${body}" stroke="white" stroke-width="2"/>
      <path d="M13 45v58M21.5 45v58M30.5 45v58M39 45v58" stroke="white" stroke-width="2" opacity=".35"/>
    </svg>`,
  )
}

function svgPicture(width: number, svg: string): MarkerPicture {
  return { source: `data:image/svg+xml,${encodeURIComponent(svg)}`, width }
}

function stopPin(colour: string): MarkerPicture {
  return svgPicture(
    36,
    `<svg xmlns="http://www.w3.org/2000/svg" width="36" height="44" viewBox="0 0 36 44">
      <path d="M18 43C12 34 2 28 2 17a16 16 0 0 1 32 0c0 11-10 17-16 26z" fill="${colour}" stroke="white" stroke-width="2"/>
    </svg>`,
  )
}
