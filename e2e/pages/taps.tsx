/*
 * Mounts one page full of controls whose look, label or place changes when they are tapped. Taps
 * holds the state of them all, and the output at the top sums up trucks, number and places, so
 * that the effect of a tap can be read as text. The map's controller and the months live outside
 * the component. Nothing is loaded or saved: a reload brings back the first state.
 */
import '../../src/styles.css'
import { useState } from 'react'
import { MapView } from '../../src/platform/map/MapView'
import { MapController } from '../../src/platform/map/mapController'
import { ModulePages } from '../../src/toolkit/ModulePages'
import { ModuleHost } from '../../src/toolkit/moduleHost'
import { AppButton } from '../../src/widgets/AppButton'
import { CheckboxRow } from '../../src/widgets/choiceRows'
import { Slider } from '../../src/widgets/Slider'
import { SnapWheel } from '../../src/widgets/SnapWheel'

const host = new ModuleHost(document.getElementById('app')!, {
  leave: () => {},
  waiting: null,
  failed: () => null,
})
void host.open(async () => <ModulePages first={{ view: <Taps /> }} />)

/**
 * Made once outside the component, so that the map gets the same controller however often Taps
 * renders.
 */
const map = new MapController({ target: { lat: 26.912, lng: 75.787 }, zoom: 12 })

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul']

/** What changes under the finger that taps it, and what stays. */
function Taps() {
  // The names run from Truck 1 to Truck 30 and differ, so they can serve as keys: removing Truck 3
  // takes out its row, while the rows below keep their elements and move up under the finger.
  const [trucks, setTrucks] = useState(() => Array.from({ length: 30 }, (_, i) => `Truck ${i + 1}`))
  const [number, setNumber] = useState(0)
  const [isChosen, setChosen] = useState(false)
  // Two buttons share this, the plain one and the command button, so a tap on either changes the
  // label of both.
  const [isLocked, setLocked] = useState(true)
  // The map is mounted from the start and the cover merely lies on it. The tap that removes the
  // cover lands where the map is bare a moment later.
  const [isMapCovered, setMapCovered] = useState(true)
  const [places, setPlaces] = useState(0)
  // The tip of the slider follows this value: 49 is low, 50 is high.
  const [price, setPrice] = useState(0)
  // Runs from Ask through Asking and Confirm to Confirmed. The first two are drawn by one button,
  // the last two by another with a key of its own, so React puts a new element in the same place
  // instead of changing the label of the old one.
  const [step, setStep] = useState<'Ask' | 'Asking' | 'Confirm' | 'Confirmed'>('Ask')
  return (
    <div className="flex h-full flex-col *:shrink-0 [&_button]:min-h-40 [&_button]:px-12">
      <output>{`${trucks.length} trucks, ${number} km, ${places} places`}</output>
      <div className="flex">
        <button type="button" onClick={() => setNumber(number - 1)}>
          Less
        </button>
        <button type="button" onClick={() => setNumber(number + 1)}>
          More
        </button>
        <button type="button" onClick={() => setLocked(!isLocked)}>
          {isLocked ? 'Unlock' : 'Lock'}
        </button>
        {step.startsWith('Ask') ? (
          <button
            type="button"
            onClick={() => {
              // Still begins with "Ask", so the tapped button stays and just changes its text
              // until the timer swaps it a second later.
              setStep('Asking')
              setTimeout(() => setStep('Confirm'), 1000)
            }}
          >
            {step}
          </button>
        ) : (
          <button type="button" key="confirm" onClick={() => setStep('Confirmed')}>
            {step}
          </button>
        )}
        <CheckboxRow checked={isChosen} onChange={setChosen}>
          Share
        </CheckboxRow>
      </div>
      <AppButton.command
        label={isLocked ? 'Unlock engine' : 'Lock engine'}
        onTap={() => setLocked(!isLocked)}
      />
      <ul aria-label="Trucks" className="h-180 overflow-y-auto">
        {trucks.map(truck => (
          <li key={truck}>
            <button
              type="button"
              onClick={() => setTrucks(trucks.filter(other => other !== truck))}
            >
              {`Remove ${truck}`}
            </button>
          </li>
        ))}
      </ul>
      <div className="flex items-center gap-24 px-24">
        <Slider
          label="Price"
          min={0}
          max={100}
          step={1}
          tip={price => (price < 50 ? 'low' : 'high')}
          value={price}
          onMove={setPrice}
        />
        <SnapWheel
          label="Month"
          items={months}
          initial={0}
          onPick={() => {}}
          rows={3}
          step={1}
          width={60}
        />
      </div>
      <div className="relative h-160">
        <MapView
          controller={map}
          onTap={target => {
            map.moveCamera({ target })
            setPlaces(places + 1)
          }}
        />
        {isMapCovered && (
          <button
            type="button"
            className="absolute inset-0 w-full bg-page"
            onClick={() => setMapCovered(false)}
          >
            Show the map
          </button>
        )}
      </div>
    </div>
  )
}
