/*
 * Turns a picture's name into the text of an SVG. The lower-cased name picks a Lucide icon, whose
 * module is loaded on demand, while the name as given decides the colour. React then renders the
 * icon to static markup, so a caller can send it as it is or nest it in another SVG.
 */
import iconImports from 'lucide-react/dynamicIconImports'
import { createElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { chance } from './chance'

/** Draws what a picture's name says: a lock for "gps_lock_grey.png". */
export async function drawing(name: string): Promise<string> {
  const { default: Icon } = await iconImports[iconFor(name.toLowerCase())]()
  const hue = Math.round(chance(name) * 360)
  // A saturation of 0 makes the hue irrelevant, so grey names come out alike in colour.
  const color = `hsl(${hue} ${name.includes('grey') ? 0 : 65}% 42%)`
  return renderToStaticMarkup(
    createElement(Icon, {
      xmlns: 'http://www.w3.org/2000/svg',
      size: 96,
      strokeWidth: 1.5,
      color,
      fill: color,
      fillOpacity: 0.15,
    }),
  )
}

type IconName = keyof typeof iconImports

const isIcon = (name: string): name is IconName => name in iconImports

function iconFor(name: string): IconName {
  // Order decides here: "gps_unlock" also contains "lock", so `unlock` has to stand first, and
  // "parking_lock" becomes a lock, not a parking sign.
  const meant = meanings.find(([word]) => name.includes(word))
  // "fuel_sensor" fits no meaning and is split into "fuel" and "sensor", of which "fuel" is an
  // icon. The split also cuts at hyphens, so an icon such as "chart-pie" is reached through
  // `meanings` alone.
  return meant?.[1] ?? name.split(/[^a-z]+/).find(isIcon) ?? 'truck'
}

/** For names that are no icon's own. The first that fits counts. */
const meanings: [word: string, icon: IconName][] = [
  ['unlock', 'lock-open'],
  ['lock', 'lock'],
  ['siren', 'siren'],
  ['network', 'radio-tower'],
  ['service', 'wrench'],
  ['alert', 'triangle-alert'],
  ['wire', 'unplug'],
  ['issue', 'satellite'],
  ['progress', 'hourglass'],
  ['renewal', 'refresh-cw'],
  ['theft', 'shield-alert'],
  ['pump', 'fuel'],
  ['parking', 'square-parking'],
  ['vehicles', 'truck'],
  ['nearby', 'map-pinned'],
  ['score', 'gauge'],
  ['report', 'chart-line'],
  ['inslight', 'chart-pie'],
  ['dcm', 'cctv'],
  ['share', 'share-2'],
  ['navigate', 'navigation'],
  ['cross', 'x'],
  ['back', 'arrow-left'],
  ['driver', 'user'],
]
