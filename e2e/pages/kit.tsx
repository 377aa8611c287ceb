/*
 * Shows the shared widgets on one screen: fields, buttons, sheets, toasts, a loader and pages that
 * can be pushed. Kit holds the state and prints it in output elements, so the effect of a tap or
 * of typing can be read as text. Sheets and pages go through the navigator, and a sheet's result
 * comes back through openSheet. Pages with their own state, such as GrowingSheet and GatedNote,
 * lose it when they are taken down.
 */
import '../../src/styles.css'
import { Search, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { ModulePages } from '../../src/toolkit/ModulePages'
import { ModuleHost } from '../../src/toolkit/moduleHost'
import { type Route, useNavigator, usePage } from '../../src/toolkit/navigator'
import { AppBar } from '../../src/widgets/AppBar'
import { AppButton } from '../../src/widgets/AppButton'
import { BlockingLoader } from '../../src/widgets/BlockingLoader'
import { buildUndefinedRoutePage } from '../../src/widgets/buildUndefinedRoutePage'
import { CloseableBottomSheet } from '../../src/widgets/CloseableBottomSheet'
import { ConnectivityGate } from '../../src/widgets/ConnectivityGate'
import { DebouncedTextField } from '../../src/widgets/DebouncedTextField'
import { FilteredInput } from '../../src/widgets/FilteredInput'
import { LoadView } from '../../src/widgets/LoadView'
import { OverlayToast } from '../../src/widgets/OverlayToast'
import { PageFrame } from '../../src/widgets/PageFrame'
import { PictureSheet } from '../../src/widgets/PictureSheet'
import { showTransparentBottomSheet } from '../../src/widgets/showTransparentBottomSheet'
import { showSnackBar } from '../../src/widgets/snackBar'
import { ToggleSwitch } from '../../src/widgets/ToggleSwitch'
import { ToastService } from '../../src/widgets/toastService'

const host = new ModuleHost(document.getElementById('app')!, {
  // Writes a plain text into the body, outside the app element, so leaving the module leaves a
  // visible trace.
  leave: () => document.body.append('Left the module'),
  waiting: <LoadView />,
  failed: retry => <LoadView onRetry={retry} />,
})
// The phone's back key.
window.addEventListener('keydown', event => event.key === 'F9' && host.back())
void host.open(async () => <ModulePages first={{ view: <Kit /> }} />)

/**
 * Made once for the page, so repeated taps on "Toast" go to the same object. The "Map toast"
 * button makes a new one on each tap and passes its own placement.
 */
const toast = new OverlayToast()

function Kit() {
  const navigator = useNavigator()
  // Goes up 1.5 seconds after a tap, through the updater form. Two taps whose timers overlap
  // therefore end at 2, where adding to a captured value would end at 1.
  const [taps, setTaps] = useState(0)
  const [on, setOn] = useState(true)
  // The rule strips whatever is not a digit, so "98-7a" becomes "987". The field counts as invalid
  // with 1 to 9 characters, but not when it is empty, so an untouched field shows no error.
  const [phone, setPhone] = useState('')
  // Holds the address after the rule has put it in capitals. The Clear button exists only while
  // this is not empty, and it empties the field from outside by setting the state.
  const [name, setName] = useState('')
  const [closed, setClosed] = useState('')
  const [loading, setLoading] = useState(false)
  // Opens a sheet and turns its result into one line of text. Closing with 'deleted' gives
  // "Warning closed: deleted", while a null or undefined result reads "dismissed".
  const openSheet = (name: string, sheet: React.ReactNode) => {
    // Cleared before the sheet opens, so the line of the former sheet cannot be taken for the
    // result of this one.
    setClosed('')
    void showTransparentBottomSheet(navigator, sheet).result.then(result =>
      setClosed(`${name} closed: ${result ?? 'dismissed'}`),
    )
  }
  // Drops the pushed page's result, since the pages opened this way have nothing to report. It
  // takes a whole route, so a ready-made one such as that of buildUndefinedRoutePage fits as well.
  const openPage = (route: Route) => void navigator.push(route)
  return (
    <PageFrame
      appBar={
        <AppBar title="Widget kit">
          <ToggleSwitch label="Alerts" value={on} onToggle={setOn} />
        </AppBar>
      }
      footer={<AppButton.filled label="Save" className="m-16 w-auto" />}
    >
      <div className="flex flex-col gap-12 p-16">
        <TapCounter onTap={() => setTimeout(() => setTaps(taps => taps + 1), 1500)} />
        <output>{closed}</output>
        <FilteredInput
          placeholder="Enter Phone Number"
          inputMode="numeric"
          value={phone}
          onChanged={setPhone}
          rule={text => text.replace(/\D/g, '')}
          maxLength={10}
          aria-invalid={phone.length > 0 && phone.length < 10}
        />
        <DebouncedTextField
          placeholder="Search address"
          leading={<Search size={20} className="text-brand" />}
          value={name}
          onChanged={setName}
          rule={text => text.toUpperCase()}
          trailing={
            name && (
              <button type="button" onClick={() => setName('')}>
                Clear
              </button>
            )
          }
        />
        <output>{`Phone ${phone}, address ${name}, ${taps} late taps`}</output>
        <div className="flex gap-8">
          <button type="button" aria-pressed className="option-tile medium-14 px-12 py-8">
            Chosen
          </button>
          <button type="button" className="option-tile medium-14 px-12 py-8">
            Other
          </button>
        </div>
        <div className="grid grid-cols-2 gap-8 *:min-h-40 *:text-brand">
          <AppButton label="Warning" onTap={() => openSheet('Warning', <Warning />)} />
          <AppButton label="Long sheet" onTap={() => openSheet('Long sheet', <LongSheet />)} />
          <AppButton label="Short sheet" onTap={() => openSheet('Short sheet', <GrowingSheet />)} />
          <AppButton label="Toast" onTap={() => toast.show('Vehicle Unlocked Successfully')} />
          <AppButton
            label="Map toast"
            onTap={() =>
              new OverlayToast().show('Nearby geofence visibility ON for all trucks of the fleet', {
                alignment: 'top',
                offset: 90,
                fullWidth: true,
                brandIcon: false,
              })
            }
          />
          <AppButton label="Saved" onTap={() => ToastService.show('Added to saved')} />
          <AppButton label="Snack" onTap={() => showSnackBar('Unable to fetch location')} />
          <AppButton label="Gated" onTap={() => openPage({ view: <Gated /> })} />
          <AppButton label="Nowhere" onTap={() => openPage(buildUndefinedRoutePage())} />
          <AppButton
            label="Failed"
            onTap={() =>
              openPage({
                view: (
                  <PageFrame appBar={<AppBar title="Failed" />}>
                    <LoadView onRetry={() => {}} />
                  </PageFrame>
                ),
              })
            }
          />
          <AppButton
            label="Block"
            onTap={() => {
              // The loader covers the page only while this is true. The timer must switch it off
              // again, as nothing else on the page does.
              setLoading(true)
              setTimeout(() => setLoading(false), 1500)
            }}
          />
        </div>
        <p className="medium-16">தமிழ் తెలుగు ગુજરાતી বাংলা ಕನ್ನಡ हिन्दी ₹ 1,23,456</p>
      </div>
      {loading && <BlockingLoader />}
    </PageFrame>
  )
}

/** Its taps don't redraw it at once, so the lock holds. */
function TapCounter({ onTap }: { onTap: () => void }) {
  // The handler from Kit only starts a timer, so neither this component nor Kit changes state at
  // the moment of the tap. Counting right away would redraw the button between two quick taps.
  return <AppButton.outlined label="Tap me" leading={<TriangleAlert size={20} />} onTap={onTap} />
}

function Warning() {
  // The type argument is the kind of result the sheet can close with. "No" closes without a value
  // and "Delete" closes with 'deleted', which is how openSheet tells the two apart.
  const page = usePage<string>()
  return (
    <PictureSheet
      badge={
        <div className="flex size-40 items-center justify-center rounded-full bg-alert text-white">
          <TriangleAlert size={24} />
        </div>
      }
      title="Nashik yard"
      text="Are you sure you want to delete geo-fence?"
    >
      <AppButton.outlined label="No" className="border-ink text-ink" onTap={() => page.close()} />
      <AppButton.filled label="Delete" className="bg-alert" onTap={() => page.close('deleted')} />
    </PictureSheet>
  )
}

/**
 * Sixty rows, from "Truck 1" to "Truck 60", make the content long enough to need scrolling on a
 * phone. The list never changes, so the row number is good enough as a key.
 */
function LongSheet() {
  return (
    <CloseableBottomSheet>
      <h2 className="medium-18 p-16">Trucks</h2>
      <ol className="px-16">
        {Array.from({ length: 60 }, (_, i) => (
          <li key={String(i)} className="medium-16 py-8">{`Truck ${i + 1}`}</li>
        ))}
      </ol>
    </CloseableBottomSheet>
  )
}

/**
 * Changes its height while it is open: the lines go from 1 to 7 to 13 with each tap on "Grow".
 * Lines are only added at the end, so keys by position stay right. The note above them keeps its
 * text, as it is separate state.
 */
function GrowingSheet() {
  const [lines, setLines] = useState(1)
  const [note, setNote] = useState('')
  return (
    <CloseableBottomSheet>
      <div className="flex flex-col gap-12 p-16">
        <h2 className="medium-18">Note</h2>
        <FilteredInput value={note} onChanged={setNote} placeholder="Note" lines={2} />
        {Array.from({ length: lines }, (_, i) => (
          <p key={String(i)} className="medium-16">{`Line ${i + 1}`}</p>
        ))}
        <AppButton.filled label="Grow" onTap={() => setLines(lines + 6)} />
      </div>
    </CloseableBottomSheet>
  )
}

/**
 * The gate stands around the whole page frame, app bar included, and not just around the field.
 */
function Gated() {
  return (
    <ConnectivityGate>
      <PageFrame appBar={<AppBar title="Gated" />}>
        <GatedNote />
      </PageFrame>
    </ConnectivityGate>
  )
}

/**
 * The text lives below the gate, in this component, so it survives only as long as the gate keeps
 * its children mounted. Moving the state up into Gated would hide the loss of a page that was
 * taken down and rebuilt.
 */
function GatedNote() {
  // Starts empty on each mount, and the field asks for the focus then as well.
  const [note, setNote] = useState('')
  return <FilteredInput value={note} onChanged={setNote} placeholder="Gated note" autoFocus />
}
