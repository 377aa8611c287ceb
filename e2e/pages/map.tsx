/*
 * Mounts a MapView with a fixed set of markers, lines and a circle, and hands the controls to
 * outside code through window.page. Changes made there land in the state of MapHarness and reach
 * the map as new props or as a new area context. Taps, touches and camera rests come back as texts
 * in notices.
 */
import '../../src/styles.css'
import { type ContextType, useState } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { InfoWindow } from '../../src/platform/map/InfoWindow'
import { MapCompass } from '../../src/platform/map/MapCompass'
import { MapView, type MapViewProps } from '../../src/platform/map/MapView'
import { MapAreaContext } from '../../src/platform/map/mapArea'
import { MapController } from '../../src/platform/map/mapController'

/** What a test looks into and changes from outside. */
export type MapPage = {
  controller: MapController
  /** Everything that the screen was told, in order. */
  notices: string[]
  /** Takes effect at once. */
  show(changes: Partial<MapViewProps>): void
  /**
   * Merges into the area that the context gives to the map, so the parts not named keep their
   * value.
   */
  layOut(changes: Partial<ContextType<typeof MapAreaContext>>): void
  /** The address of a plain picture. */
  square(colour: string): string
  /**
   * Takes the map out of the tree but keeps the controller and the notices.
   */
  leave(): void
  /**
   * Brings the map back with the starting props. Changes made by show before are dropped.
   */
  enter(): void
}

declare global {
  interface Window {
    page: MapPage
  }
}

const truck = { lat: 26.912, lng: 75.787 }
/**
 * The shapes must be encoded, because a bare # in a colour would begin the fragment of the address
 * and cut the picture short.
 */
const svg = (shapes: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48">${shapes}</svg>`)}`
const arrow = svg(
  '<path d="M24 2l16 44-16-8-16 8z" fill="#008800" stroke="white" stroke-width="2"/>',
)
const notices: string[] = []
/**
 * Returns a handler instead of logging at once. Callbacks that build their text from an argument
 * therefore call the result themselves, with a second pair of brackets.
 */
const tell = (notice: string) => () => void notices.push(notice)

const start: Omit<MapViewProps, 'controller'> = {
  markers: [
    {
      id: 'truck',
      position: truck,
      picture: { source: arrow, width: 48 },
      anchor: 'center',
      rotation: 45,
      moves: true,
      onTap: tell('truck'),
    },
    { id: 'stop', position: { lat: 26.93, lng: 75.8 }, onTap: tell('stop') },
  ],
  polylines: [
    {
      id: 'path',
      points: [truck, { lat: 26.905, lng: 75.8 }, { lat: 26.93, lng: 75.8 }],
      color: '#444444',
      width: 3,
    },
    {
      id: 'dashes',
      points: [
        { lat: 26.89, lng: 75.77 },
        { lat: 26.89, lng: 75.81 },
      ],
      color: '#0066ff',
      width: 2,
      dash: [20, 20],
    },
  ],
  circles: [
    {
      id: 'fence',
      center: { lat: 26.9, lng: 75.79 },
      radius: 500,
      fill: 'rgb(0 102 255 / 20%)',
      stroke: { color: '#0066ff', width: 1 },
      onTap: tell('fence'),
    },
  ],
}

function MapHarness() {
  // Null means that the map has been left.
  const [props, setProps] = useState<typeof start | null>(start)
  // The initializer runs once, so the same controller serves the map before leave and after enter.
  const [controller] = useState(() => new MapController({ target: truck, zoom: 13 }))
  const [area, setArea] = useState({
    covered: { top: 0, right: 0, bottom: 0, left: 0 },
    rests: false,
  })
  // Set while drawing, so it exists only after the first render. The functions rely on state
  // setters alone, so an older copy still works.
  window.page = {
    controller,
    notices,
    // flushSync makes React finish the update before show returns. After leave the state is null
    // and stays null, so show cannot bring the map back.
    show: changes => flushSync(() => setProps(shown => shown && { ...shown, ...changes })),
    layOut: changes => flushSync(() => setArea(area => ({ ...area, ...changes }))),
    square: colour => svg(`<path d="M0 0h48v48H0z" fill="${colour}"/>`),
    leave: () => setProps(null),
    enter: () => setProps(start),
  }
  if (!props) return <p>Left</p>
  return (
    <MapAreaContext value={area}>
      <MapView
        controller={controller}
        {...props}
        onTap={({ lat, lng }) => tell(`map ${lat.toFixed(3)} ${lng.toFixed(3)}`)()}
        onTouch={touching => tell(touching ? 'finger down' : 'fingers up')()}
        onCameraRest={tell('rest')}
      >
        <InfoWindow at="truck" gap={30} hiddenByTouch>
          <button
            type="button"
            className="rounded-4 bg-black p-8 text-white"
            onClick={tell('window')}
          >
            40 km/h
          </button>
        </InfoWindow>
        <MapCompass className="top-16 right-16" />
      </MapView>
    </MapAreaContext>
  )
}

createRoot(document.getElementById('app')!).render(<MapHarness />)
