/*
 * Puts a home-style screen of carousels, coach marks, a contact picker and a video inside a
 * ModuleHost, and keeps a log of what happens on it. Feed is the first page and pushes History
 * through the navigator, while the cards below it hold their own state. Callbacks report through
 * tell, which appends short texts to window.notices, so code outside the page can read the events
 * in the order they came. The address hash decides whether the video gets a playable source.
 */
import '../../src/styles.css'
import { type ReactNode, useRef, useState } from 'react'
import { ModulePages } from '../../src/toolkit/ModulePages'
import { ModuleHost } from '../../src/toolkit/moduleHost'
import { useNavigator, usePage } from '../../src/toolkit/navigator'
import { useOpened } from '../../src/toolkit/useOpened'
import { AppBar } from '../../src/widgets/AppBar'
import { AppButton } from '../../src/widgets/AppButton'
import { AutoScrollStrip } from '../../src/widgets/carousel/AutoScrollStrip'
import { Carousel } from '../../src/widgets/carousel/Carousel'
import { showCoachMarks } from '../../src/widgets/coachMarks'
import { InlineVideo } from '../../src/widgets/InlineVideo'
import { LoadView } from '../../src/widgets/LoadView'
import { PageFrame } from '../../src/widgets/PageFrame'
import { ProgressRing } from '../../src/widgets/ProgressRing'
import { pickContactWithPermission } from '../../src/widgets/pickContactWithPermission'
import { BrokenPicture } from '../../src/widgets/RemoteImage'
import { colourOf, ServerPicture, ServerText } from '../../src/widgets/serverDriven'
import { useWhileInSight } from '../../src/widgets/useWhileInSight'

/**
 * Lets TypeScript accept the extra property on window. It has no effect at run time, so the array
 * itself must still be assigned below.
 */
declare global {
  interface Window {
    notices: string[]
  }
}

/**
 * The local name and window.notices point to one and the same array. Entries must be pushed into
 * it: assigning a new array to either name would split what the page writes from what is read
 * outside.
 */
const notices: string[] = (window.notices = [])
/**
 * The void drops the new length that push returns, so callbacks that hand back the result of tell
 * give undefined instead of a number.
 */
const tell = (notice: string) => void notices.push(notice)

/**
 * Built once, when the module loads, and shared by the back key listener and the open call below.
 * The app element must already be in the document, because the exclamation mark only silences the
 * type check.
 */
const host = new ModuleHost(document.getElementById('app')!, {
  leave: () => {},
  waiting: <LoadView />,
  failed: retry => <LoadView onRetry={retry} />,
})
// The phone's back key.
window.addEventListener('keydown', event => event.key === 'F9' && host.back())
// Feed can be named here, above its declaration, because function declarations are hoisted. The
// view comes from an async function, as the host expects something it can wait for.
void host.open(async () => <ModulePages first={{ view: <Feed /> }} />)

function Feed() {
  const navigator = useNavigator()
  const bell = useRef<HTMLButtonElement>(null)
  const messages = useRef<HTMLDivElement>(null)
  // No element below takes this ref, so its current stays null. It gives the second coach mark a
  // target that is not on the screen, placed between two that are.
  const missing = useRef<HTMLDivElement>(null)
  const [driver, setDriver] = useState('')
  // The notice is pushed only after the promise of showCoachMarks resolves, so it marks the end of
  // the whole run of hints and not its start. The third hint takes an element instead of a text as
  // its bubble.
  const showHints = async () => {
    await showCoachMarks(navigator, [
      { target: bell, bubble: 'You have a new notification' },
      { target: missing, bubble: 'Never seen' },
      { target: messages, bubble: <Explanation />, side: 'above' },
    ])
    tell('hints seen')
  }
  // Waits for the picker and turns its answer into one line of text. While the picker is at work,
  // changes between foreground and background are logged as "left" and "back from settings".
  const pickDriver = async () => {
    const contact = await pickContactWithPermission(navigator, {
      onForegroundChange: inForeground => tell(inForeground ? 'back from settings' : 'left'),
    })
    // A missing contact is shown as "nobody", which tells a picker that ended without a choice
    // from one that was never used, where the output is still empty.
    setDriver(contact ? `${contact.name} ${contact.phone}` : 'nobody')
  }
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar title="Trucks">
          <button ref={bell} type="button" className="size-48" onClick={showHints}>
            Bell
          </button>
        </AppBar>
      }
    >
      <div className="flex flex-col gap-16 p-16">
        <div ref={messages} className="rounded-8 bg-white">
          <Messages />
        </div>
        <AppButton.outlined label="Choose from Contacts" onTap={pickDriver} />
        <output>{driver}</output>
        <AppButton.outlined
          label="History"
          onTap={() => void navigator.push({ view: <History /> })}
        />
        <AutoScrollStrip>
          <div className="flex gap-12">
            {['Insurance', 'Tyres'].map(offer => (
              <p key={offer} className="w-220 rounded-8 bg-brand-soft p-16">
                {offer}
              </p>
            ))}
          </div>
        </AutoScrollStrip>
        <Card name="Photos">
          <Photos />
        </Card>
        <Card name="Offers">
          <Offers />
        </Card>
        <Card name="Video">
          <TruckVideo />
        </Card>
        <Card name="Report">
          <ServerText
            text="Fuel filled 120 L"
            look={{ size: 20, weight: 600, colour: colourOf('0xFF248E28')! }}
          />
          <ServerPicture address="/static-content/pump.png" width={140} height={100} />
          <ServerPicture address="" />
        </Card>
      </div>
    </PageFrame>
  )
}

/** Shows its hint while it still slides in. */
function History() {
  const navigator = useNavigator()
  const chip = useRef<HTMLButtonElement>(null)
  // The hint is started from the opened callback and not during drawing, since its target is a ref
  // that React fills only once the button is in the document. The button stands last in a row that
  // scrolls sideways.
  useOpened(() => {
    void showCoachMarks(navigator, [{ target: chip, bubble: 'Choose other days here' }])
  })
  return (
    <PageFrame appBar={<AppBar title="History" />}>
      <div className="flex gap-8 overflow-x-auto p-16">
        {['Today', 'Yesterday', 'Last 7 days'].map(days => (
          <button key={days} type="button" className="option-tile min-h-44 shrink-0 px-24">
            {days}
          </button>
        ))}
        <button ref={chip} type="button" className="option-tile min-h-44 shrink-0 px-24">
          Date range
        </button>
      </div>
    </PageFrame>
  )
}

/**
 * Wraps a section and logs its visibility under its name. The names must differ between cards, or
 * their notices could not be told apart.
 */
function Card({ name, children }: { name: string; children: ReactNode }) {
  const card = useRef<HTMLElement>(null)
  // The callback logs the arrival and returns the function that logs the departure, so the two
  // notices form a pair, such as "Photos seen" and later "Photos gone".
  useWhileInSight(card, 1, () => {
    tell(`${name} seen`)
    return () => tell(`${name} gone`)
  })
  return (
    <article ref={card} className="flex flex-col gap-8 rounded-12 bg-white p-16">
      <h2 className="medium-16">{name}</h2>
      {children}
    </article>
  )
}

function Explanation() {
  // Reads the page that this bubble is shown on, so the button can close the bubble itself without
  // a callback from showHints.
  const mark = usePage()
  return (
    <div className="flex flex-col items-end gap-12 p-16">
      <p className="regular-16">Tap to learn how many people have seen your truck</p>
      <button type="button" className="medium-16 min-h-48 text-brand" onClick={() => mark.close()}>
        Got it
      </button>
    </div>
  )
}

function Messages() {
  // The position lives here and goes back into the carousel as a prop, so a slide, whether by hand
  // or by autoplay, must pass through onSlide to last.
  const [index, setIndex] = useState(0)
  return (
    <Carousel label="Messages" index={index} onSlide={setIndex} endless autoplayMs={1000}>
      {['12 views', '3 photo views', '2 calls'].map(text => (
        <p key={text} className="p-12">
          {text}
        </p>
      ))}
    </Carousel>
  )
}

function Photos() {
  // Starts at 1 and not at 0, so the output reads "Photo 1" before anything has moved and shows
  // whether the carousel respects a first position other than the start.
  const [index, setIndex] = useState(1)
  return (
    <>
      <Carousel
        label="Photos"
        index={index}
        onSlide={next => {
          // Logs the position that was asked for, while the output below shows the one that was
          // stored. A tap on a picture logs "open" with its side, so slides and taps stay distinct
          // in the log.
          tell(`photo ${next}`)
          setIndex(next)
        }}
        className="h-180"
      >
        {['front', 'left', 'right', 'back'].map(side => (
          <button
            key={side}
            type="button"
            className="size-full"
            onClick={() => tell(`open ${side}`)}
          >
            <ServerPicture
              address={`/static-content/${side}.png`}
              className="size-full"
              fit="cover"
              placeholder={share => <ProgressRing share={share} />}
              error={<BrokenPicture />}
            />
          </button>
        ))}
      </Carousel>
      <output>{`Photo ${index}`}</output>
    </>
  )
}

function Offers() {
  const [offers, setOffers] = useState(['Diesel', 'Toll', 'Tyres'])
  const [index, setIndex] = useState(0)
  // Removes the offer by its name, which also serves as the key, so names must be unique. The
  // position is then held within the shorter list: with three offers and index 2, closing "Tyres"
  // leaves two, and min(2, 1) moves the index to 1.
  const close = (offer: string) => {
    const rest = offers.filter(other => other !== offer)
    setOffers(rest)
    setIndex(Math.min(index, rest.length - 1))
  }
  return (
    <Carousel label="Offers" index={index} onSlide={setIndex} arrows swipe={false}>
      {offers.map(offer => (
        <div key={offer} className="mx-40 flex items-center justify-between rounded-6 border p-12">
          {offer}
          <button type="button" className="min-h-48" onClick={() => close(offer)}>
            Close {offer}
          </button>
        </div>
      ))}
    </Carousel>
  )
}

/**
 * Play and pause are driven by the playing prop alone, while the loading state comes back from the
 * video's events. Any non-empty address hash swaps the source for a JSON file, which cannot play,
 * so the failed state can be reached on purpose.
 */
function TruckVideo() {
  const [playing, setPlaying] = useState(false)
  const [state, setState] = useState('loading')
  return (
    <>
      <div className="h-180 bg-black">
        <InlineVideo
          src={`/static-content/${location.hash ? 'missing.json' : 'truck.mp4'}`}
          playing={playing}
          loop
          onLoadedMetadata={() => setState('ready')}
          onError={() => setState('failed')}
        />
      </div>
      <button type="button" className="min-h-48" onClick={() => setPlaying(!playing)}>
        {playing ? 'Pause' : 'Play'}
      </button>
      <output>Video {state}</output>
    </>
  )
}
