/*
 * Draws the phone in layers over the frame in which the system runs. The frame stays in place
 * whatever lies over it, so a module goes on running under a picker or a native screen. What is
 * shown follows from the host's fields, and the buttons only call the host. Nothing here
 * subscribes to the host, so the component around it must draw again when the host changes.
 */
import Triangle from 'lucide-react/icons/triangle'
import { useLayoutEffect, useRef, useState } from 'react'
import type { SimulatedHost } from './host'
import { type FeatureKey, features } from './modules'
import { PickerScreen } from './PickerScreen'

/** The owner's phone: the host's home, or a module in its web view. */
export function PhoneView(props: { host: SimulatedHost; width?: number; height?: number }) {
  // Without a width or height the style is left out and the style sheet decides.
  const { host, width, height } = props
  return (
    <div className="phone" style={{ width }}>
      <div className="screen" style={{ height }}>
        <SystemFrame host={host} />
        {host.phone.statusBar.overlays && <div className="status-bar">10:30</div>}
        {!host.openFeature && <Home open={key => void host.routeTo(key)} />}
        {host.picker ? (
          <PickerScreen key={host.picker.title} picker={host.picker} />
        ) : (
          host.nativeScreen && <NativeScreen host={host} name={host.nativeScreen} />
        )}
      </div>
      <button type="button" className="back" aria-label="Back" onClick={() => void host.back()}>
        <Triangle size={16} />
      </button>
    </div>
  )
}

/**
 * The phone's plugins can only be put into the empty page of a new frame. A page that loads again
 * by itself comes without them, so it gets a new frame and its module back.
 */
function SystemFrame({ host }: { host: SimulatedHost }) {
  // Serves as the frame's key, so raising it throws the frame away and makes a new one. When a
  // page reloads itself, its load finds no phone, 0 becomes 1, the effect below plugs the phone
  // into the new frame, and the next load connects it.
  const [reloads, setReloads] = useState(0)
  const frame = useRef<HTMLIFrameElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each reload brings a new frame
  useLayoutEffect(() => host.plugPhoneInto(frame.current!.contentWindow!), [host, reloads])
  // Called for every load of the frame, also for those the page starts itself. A page without the
  // phone must not be connected, so it is replaced first.
  const onLoad = () => {
    const page = frame.current!.contentWindow!
    if (!host.hasPhone(page)) return setReloads(reloads + 1)
    host.connect(page)
    // At the first load there is no module to bring back. A replaced frame has lost its module,
    // while the host still knows which one was open.
    if (reloads > 0 && host.openFeature) void host.routeTo(host.openFeature)
  }
  return (
    <iframe
      key={reloads}
      ref={frame}
      title="Module"
      src={`/index.html?session=${host.session}`}
      allow="geolocation; clipboard-write"
      onLoad={onLoad}
    />
  )
}

function Home({ open }: { open: (key: FeatureKey) => void }) {
  return (
    <section className="home" aria-label="Home">
      <h2>My fleet</h2>
      <div className="tiles">
        {features.map(({ key, name, icon: Icon }) => (
          <button key={key} type="button" onClick={() => open(key)}>
            <Icon size={28} strokeWidth={1.75} />
            {name}
          </button>
        ))}
      </div>
    </section>
  )
}

/**
 * Goes to the host as the delay of the success message; the plain success button gives none.
 */
const LATE_MS = 3000

/**
 * Lets the user choose how a screen outside the modules ends, so that a module can be tried with
 * success, late success and failure.
 */
function NativeScreen({ host, name }: { host: SimulatedHost; name: string }) {
  return (
    <div className="native">
      <p>The host shows its own screen</p>
      <code>{name}</code>
      <button type="button" onClick={() => void host.finishNativeScreen(true)}>
        Finish with success
      </button>
      <button type="button" onClick={() => void host.finishNativeScreen(true, LATE_MS)}>
        Finish, and tell the success later
      </button>
      <button type="button" onClick={() => void host.finishNativeScreen(false)}>
        Finish without success
      </button>
    </div>
  )
}
