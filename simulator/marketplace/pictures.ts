/*
 * Draws the marketplace's pictures as SVG text at the moment they are requested, so no image files
 * are needed. `serve` registers a route and passes the cleaned path parts to a drawing function,
 * and `svg` wraps what comes back. Truck pictures share two building blocks, `side` and `end`,
 * which `photo` sets into a landscape. Colours and scenery are drawn from the order or brand id
 * instead of being stored.
 */
import { Hono } from 'hono'
import { chance, pick } from '../services/chance'
import { trucksForSale } from './trucksForSale'

/**
 * Shared by the addresses and the routes, so both move together. The routes lack the
 * "/static-content" that `contentAddress` puts in front; whoever mounts them has to account for
 * it.
 */
const FOLDER = '/new_structure/operator/buysell/'

/** Where the content host serves a picture of the marketplace. */
export const contentAddress = (path: string) => `/static-content${FOLDER}${path}`

/** Stand-ins for the photos and drawings of the marketplace. */
export const marketplacePictures = new Hono()

/**
 * The view box equals the pixel size, so coordinates in `content` are pixels until a transform
 * scales them.
 */
const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${content}</svg>`

/**
 * Runs while the module loads, but `draw` runs per request. That is why the calls below may use
 * tables and constants that are declared further down.
 */
function serve(path: string, draw: (name: string, part: string) => string) {
  marketplacePictures.get(FOLDER + path, c => {
    const { name = '', part = '' } = c.req.param() as Record<string, string>
    // Drops a final extension, so "side.svg" arrives as "side". Both parts are stripped, since
    // either can be the last of its path; a part that the route lacks is empty.
    return c.body(draw(name.replace(/\.\w+$/, ''), part.replace(/\.\w+$/, '')), 200, {
      'Content-Type': 'image/svg+xml',
      'Cache-Control': 'max-age=600',
    })
  })
}

// An id that is no number becomes NaN and matches no truck, so `photo` falls back to its defaults.
serve('truck/:name/:part', (orderId, view) => photo(Number(orderId), view))
// At scale .29 the 800 by 470 drawing takes about 232 by 136, which fits the frame with its offset
// of 4 and 10.
serve('body/:name', body =>
  svg(
    240,
    168,
    `<g transform="translate(4 10) scale(.29)">${side(body, '#3a6ea5', '#c8d3df')}</g>`,
  ),
)
// The id sets the hue and bends the white mark a little: for brand 23 it starts at x = 30 + 3 * 2
// = 36 and its peak is drawn with 18 - 3 * 2 = 12. Two brands can still look alike.
serve('brand/:name', id => {
  const hue = Math.round(chance('brand', id) * 360)
  return svg(
    96,
    64,
    `<ellipse cx="48" cy="32" rx="40" ry="26" fill="hsl(${hue} 60% 42%)"/><path d="M${30 + (Number(id) % 5) * 2} 42 48 16l${18 - (Number(id) % 4) * 2} 26-18-9z" fill="#fff"/>`,
  )
})
// Only the state "active" is blue, any other is grey. An unknown name gives an empty icon, not an
// error.
serve('nav/:name/:part', (name, state) =>
  svg(
    24,
    24,
    `<g fill="none" stroke="${state === 'active' ? '#06f' : '#888'}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round">${navigation[name] ?? ''}</g>`,
  ),
)
serve('banner/:name', name => {
  // Numbers past the end start over: banner 4 shows the same as banner 1, "No broker". The name
  // has to be a whole number from 0 up.
  const [title, text, colour] = banners[Number(name) % banners.length]!
  return svg(
    440,
    176,
    `<rect width="440" height="176" rx="16" fill="${colour}"/><g transform="translate(215 34) scale(.24)">${side('TRUCK', '#fff', '#ffffff90')}</g><g fill="#fff" font-family="sans-serif"><text x="24" y="74" font-size="34" font-weight="700">${title}</text><text x="24" y="110" font-size="20">${text}</text></g>`,
  )
})
// An unknown name gets the buyer's header picture instead of a 404.
serve('img/:name', name => (drawings[name] ?? drawings.BuyAndSell_buyerHeader!)())

const banners = [
  ['Checked', 'papers and photos', '#1d4f91'],
  ['No broker', 'talk to the owner', '#167a5b'],
  ['Free', 'to list your truck', '#b8501f'],
] as const

/**
 * Just the shapes, on a 24 by 24 grid. Stroke width and colour come from the group around them in
 * the route, so one entry serves both states.
 */
const navigation: Record<string, string> = {
  BUY: '<path d="M2 7h11v9H2zM13 10h4l4 3v3h-8z"/><circle cx="6" cy="17.5" r="1.8"/><circle cx="17" cy="17.5" r="1.8"/>',
  SELL: '<path d="M4 4h8l9 9-8 8-9-9z"/><circle cx="8" cy="8" r="1.2"/>',
  SAVED: '<path d="M12 20S4 15 4 9a4 4 0 0 1 8-1.500A4 4 0 0 1 20 9c0 6-8 11-8 11z"/>',
  HELP: '<path d="M5 14v-3a7 7 0 0 1 14 0v3M5 13h2.500v5H5zM16.500 13H19v5h-2.500zM19 18c0 2-2 3-5 3"/>',
}

/**
 * The keys are file names without extension and have to match the addresses requested. The values
 * are functions on purpose: `side` needs `wheel`, a constant declared below, and calling it while
 * this table is built would throw.
 */
const drawings: Record<string, () => string> = {
  BuyAndSell_helpSectionImage: () =>
    svg(
      280,
      200,
      `<ellipse cx="140" cy="178" rx="110" ry="14" fill="#eaedfa"/><circle cx="140" cy="92" r="54" fill="#e6f0ff"/><path d="M98 96V84a42 42 0 0 1 84 0v12M92 92h14v28H92zM174 92h14v28h-14zM182 120c0 16-14 22-32 22" fill="none" stroke="#06f" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>`,
    ),
  BuyAndSell_helpSectionSuccess: () =>
    svg(
      280,
      200,
      `<ellipse cx="140" cy="178" rx="110" ry="14" fill="#eaedfa"/><circle cx="140" cy="92" r="54" fill="#e5f3e5"/><path d="m116 94 17 17 32-36" fill="none" stroke="#080" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"/>`,
    ),
  BuyAndSell_emptyWishlistImage: () =>
    svg(
      280,
      200,
      `<ellipse cx="140" cy="178" rx="110" ry="14" fill="#eaedfa"/><g transform="translate(40 50) scale(.24)">${side('TRUCK', '#aab6c6', '#dde3ea')}</g><path d="M206 78s-26-15-26-34a14 14 0 0 1 26-7 14 14 0 0 1 26 7c0 19-26 34-26 34z" fill="#fc0834"/>`,
    ),
  BuyAndSell_buyerHeader: () =>
    svg(
      440,
      176,
      `<rect width="440" height="176" rx="16" fill="#1d4f91"/><g transform="translate(110 34) scale(.26)">${side('TRUCK', '#fff', '#ffffff90')}</g>`,
    ),
  buyAndSell_headercardV2: () =>
    svg(
      720,
      320,
      `<rect width="720" height="320" fill="#0b3c6f"/><path d="M0 250h720v70H0z" fill="#0a3159"/><g transform="translate(380 60) scale(.34)">${side('CONTAINER', '#ffb400', '#f4f5fa')}</g><g fill="#fff" font-family="sans-serif"><text x="32" y="70" font-size="32" font-weight="700">Sell your truck</text><text x="32" y="106" font-size="22">at the price that you name</text></g>`,
    ),
}

/** A photo that a seller took, from one of five sides. */
function photo(orderId: number, view: string): string {
  // A truck that is not for sale still gets a picture: a plain truck body, an empty plate and 0
  // km.
  const truck = trucksForSale.find(truck => truck.orderId === orderId)
  // Drawn from the order id and not from the view, so that front, side and back show the same
  // paint.
  const hue = Math.round(chance(orderId, 'paint') * 360)
  const cab = `hsl(${hue} 65% 45%)`
  // The opposite side of the colour circle, wrapped at 360: a cab of hue 250 gets a load of hue
  // 70.
  const load = `hsl(${(hue + 180) % 360} 30% 62%)`
  // The view takes part here, so the sky may differ between photos of one truck, while the ground
  // below depends on the order alone.
  const sky = pick(['#a9cdea', '#f0cfa8', '#c9d6df', '#9fc2d9'], orderId, view)
  const ground = pick(['#b59b78', '#8f8d86', '#9aa07a'], orderId, 'ground')
  // The meter is an indoor picture, so it leaves before any landscape is built.
  if (view === 'meter') return svg(960, 640, dashboard(truck?.km ?? 0))
  // Mirrors across the 960 wide picture, x becoming 960 - x, so about half of the side views drive
  // to the left. `end` is not mirrored, which would turn the text on its plate round.
  const flip = chance(orderId, view, 'flip') < 0.5 ? 'translate(960 0) scale(-1 1)' : ''
  const scene = `<rect width="960" height="640" fill="${sky}"/><path d="M0 420 220 330l180 70 220-90 340 110v220H0z" fill="#7f9a76"/><path d="M0 455h960v185H0z" fill="${ground}"/>`
  // "cabin" is the side view enlarged: at scale 1.9 the point 700,250 in the cab lands at 570,225,
  // near the middle, and the rest runs out of the frame. Any view besides these, "meter" and
  // "front" shows the back.
  const drawn =
    view === 'side' || view === 'cabin'
      ? `<g transform="${flip}"><g transform="${view === 'cabin' ? 'translate(-760 -250) scale(1.9)' : 'translate(70 110) scale(1.02)'}">${side(truck?.model.body ?? 'TRUCK', cab, load)}</g></g>`
      : end(cab, load, view === 'front', truck?.number ?? '')
  return svg(960, 640, scene + drawn)
}

/**
 * Only x varies. The hub lies at y = 420 with radius 46, so the tyre ends at 466, within the 470
 * that `side` promises.
 */
const wheel = (x: number) =>
  `<circle cx="${x}" cy="420" r="46" fill="#22252a"/><circle cx="${x}" cy="420" r="22" fill="#c9ced6"/><circle cx="${x}" cy="420" r="7" fill="#666"/>`

/** A truck that drives to the right, 800 by 470. */
function side(body: string, cab: string, load: string): string {
  // Small vehicles get the low cab, a shorter chassis and two wheels. The same flag steers all
  // three, so a new small body has to be listed here to fit together.
  const small = ['PICKUP', 'MINI_TRUCK', 'VAN'].includes(body)
  // The bodies end at about x = 560, before the cab. The van is painted in the cab's colour and
  // not the load's, as it is one shell.
  const bodies: Record<string, string> = {
    TRUCK: `<path d="M20 190h530v190H20z" fill="${load}"/><path d="M20 250h530M20 315h530M120 190v190M220 190v190M320 190v190M420 190v190" stroke="#0003" stroke-width="7"/>`,
    TIPPER: `<path d="M20 210h540l-40 165H80z" fill="${load}"/><path d="M150 212l14 162M270 212l6 162M390 212l-4 162" stroke="#0003" stroke-width="10"/>`,
    PICKUP: `<path d="M150 270h400v110H150z" fill="${load}"/><path d="M150 295h400" stroke="#0003" stroke-width="6"/>`,
    VAN: `<path d="M130 150q0-20 20-20h400v250H130z" fill="${cab}"/><path d="M180 170h150v80H180zM360 170h150v80H360z" fill="#dceaf5"/>`,
    CONTAINER: `<path d="M10 90h545v290H10z" fill="${load}"/><path d="M60 90v290M110 90v290M160 90v290M210 90v290M260 90v290M310 90v290M360 90v290M410 90v290M460 90v290M510 90v290" stroke="#0002" stroke-width="6"/>`,
    TRAILER: `<path d="M0 330h560v45H0z" fill="${load}"/><path d="M30 250h150v80H30zM210 230h160v100H210zM400 260h110v70H400z" fill="#a9713d"/>`,
    MINI_TRUCK: `<path d="M200 255h350v125H200z" fill="${load}"/><path d="M200 300h350M290 255v125M380 255v125M470 255v125" stroke="#0003" stroke-width="6"/>`,
    TANKER: `<rect x="15" y="160" width="535" height="205" rx="100" fill="${load}"/><path d="M150 160v205M290 160v205M430 160v205" stroke="#0003" stroke-width="7"/><path d="M240 135h90v30h-90z" fill="#0005"/>`,
    OTHER: `<path d="M30 330h520v50H30z" fill="${load}"/><path d="M90 330V240h120v90zM140 240 430 70l22 34-230 150z" fill="#f0a800"/>`,
  }
  const cabin = small
    ? `<path d="M550 380V215q0-18 18-18h85q14 0 22 12l50 82h35q20 0 20 20v69z" fill="${cab}"/><path d="M585 225h62l38 62H585z" fill="#dceaf5"/>`
    : `<path d="M570 380V130q0-22 22-22h120q20 0 26 18l36 128q6 20 6 40v86z" fill="${cab}"/><path d="M610 145h90q12 0 15 10l26 90H610z" fill="#dceaf5"/><path d="M588 88h130v16H588z" fill="#f5c400"/>`
  // Positions of the hubs from rear to front. Their number follows the body and not the model's
  // `axle`.
  const wheels = small
    ? [270, 680]
    : body === 'TRAILER'
      ? [80, 185, 290, 500, 690]
      : [130, 235, 680]
  // Later shapes cover earlier ones, so the chassis comes first and the wheels last. An unknown
  // body is drawn as a truck, on the long chassis.
  return `<path d="M${small ? 200 : 10} 372H780v24H${small ? 200 : 10}z" fill="#30343a"/>${bodies[body] ?? bodies.TRUCK}${cabin}<path d="M760 330h26v26h-26z" fill="#ffe9a8"/>${wheels.map(wheel).join('')}`
}

/** The truck from in front or from behind. */
function end(cab: string, load: string, isFront: boolean, number: string): string {
  // Centred on x = 480, half the width of a photo. This drawing uses the photo's own coordinates
  // and needs no transform, unlike `side`.
  const plate = `<path d="M385 452h190v44H385z" fill="#ffd400"/><text x="480" y="484" font-family="sans-serif" font-size="28" font-weight="700" text-anchor="middle">${number}</text>`
  // Placed before the body in both views, so that it hides the tops of the tyres: the front
  // reaches down to 520, the back to 490, and the tyres run from 480 to 560.
  const wheels = '<path d="M290 480h80v80h-80zM590 480h80v80h-80z" fill="#22252a"/>'
  if (isFront)
    return `${wheels}<path d="M270 170q0-40 40-40h340q40 0 40 40v350H270z" fill="${cab}"/><path d="M305 180h350v130H305z" fill="#dceaf5"/><path d="M300 345h360v70H300z" fill="#2b2f36"/><path d="M285 430h60v45h-60zM615 430h60v45h-60z" fill="#fff3c4"/><path d="M310 100h340v28H310z" fill="#f5c400"/>${plate}`
  return `${wheels}<path d="M260 120h440v370H260z" fill="${load}"/><path d="M480 120v370M260 240h440M260 360h440" stroke="#0003" stroke-width="8"/><path d="M268 500h50v26h-50zM642 500h50v26h-50z" fill="#d3212d"/><text x="480" y="210" font-family="sans-serif" font-size="40" font-weight="700" text-anchor="middle" fill="#fff">HORN OK PLEASE</text>${plate}`
}

/**
 * Only the number changes; the needles are fixed and do not follow `km`.
 */
const dashboard = (km: number) =>
  `<rect width="960" height="640" fill="#17191d"/><circle cx="310" cy="300" r="200" fill="#23262c" stroke="#555" stroke-width="10"/><circle cx="670" cy="300" r="160" fill="#23262c" stroke="#555" stroke-width="10"/><path d="M310 300 200 400M670 300l70-90" stroke="#ff5a36" stroke-width="12" stroke-linecap="round"/><path d="M200 540h560v70H200z" fill="#0c2a16"/><text x="480" y="592" font-family="monospace" font-size="48" text-anchor="middle" fill="#7dff9a">${km} km</text>`
