/*
 * Shows the choice, slider and text input widgets on a page of their own, so that they can be
 * tried without a real module. Each of the three tabs holds its values in local state, hands them
 * to the widgets and prints the result in an `output` element. The frame around them adds pull to
 * refresh, whose loading lasts until a button is tapped.
 */
import '../../src/styles.css'
import { CalendarDays, TrendingUp } from 'lucide-react'
import { useState } from 'react'
import { formatCompactRupees, formatIndianNumber } from '../../src/core/formats'
import { ModulePages } from '../../src/toolkit/ModulePages'
import { ModuleHost } from '../../src/toolkit/moduleHost'
import { AppBar } from '../../src/widgets/AppBar'
import { AppButton } from '../../src/widgets/AppButton'
import { ChoiceChipRow, ChoiceChipWrap, ChoiceGrid } from '../../src/widgets/ChoiceChips'
import { CheckboxRow, RadioGroup, RadioRow } from '../../src/widgets/choiceRows'
import { EmptyView } from '../../src/widgets/EmptyView'
import { PageFrame } from '../../src/widgets/PageFrame'
import { PhoneNumberField } from '../../src/widgets/PhoneNumberField'
import { PullToRefresh } from '../../src/widgets/PullToRefresh'
import { SearchField, SuggestionList } from '../../src/widgets/SearchField'
import { RangeSlider, Slider, type SliderRange } from '../../src/widgets/Slider'
import { Tabs } from '../../src/widgets/Tabs'

/**
 * A host with nothing behind it: leaving does nothing, and neither waiting nor a failure shows
 * anything.
 */
const host = new ModuleHost(document.getElementById('app')!, {
  leave: () => {},
  waiting: null,
  failed: () => null,
})
// Only creates the element for Choices; the constants below must be set by the time it renders.
void host.open(async () => <ModulePages first={{ view: <Choices /> }} />)

/**
 * `as const` keeps the keys as literal types, from which the state in Choices takes its type.
 */
const tabs = [
  { key: 'choose', label: 'Choose' },
  { key: 'slide', label: 'Slide (2)' },
  { key: 'type', label: 'Type' },
] as const

/**
 * Only the selected tab's content is mounted, so switching tabs discards what was chosen, slid or
 * typed in the one left.
 */
function Choices() {
  const [tab, setTab] = useState<(typeof tabs)[number]['key']>('choose')
  const [finishLoading, setFinishLoading] = useState<() => void>()
  // The resolver is wrapped in a function because React calls a function given to a setter to get
  // the new state. Passing `done` itself would end the refresh immediately. The button gets the
  // resolver as its onTap, and before the first refresh it has none.
  const refresh = () => new Promise<void>(done => setFinishLoading(() => done))
  return (
    <PageFrame
      appBar={
        <AppBar title="Choices">
          <AppButton label="Finish loading" className="px-16 text-brand" onTap={finishLoading} />
        </AppBar>
      }
    >
      <div className="flex h-full flex-col">
        <Tabs label="Pieces" tabs={tabs} selected={tab} onSelect={setTab}>
          <div className="h-full overflow-y-auto">
            <PullToRefresh onRefresh={refresh}>
              <div className="flex flex-col gap-16 p-16">
                {tab === 'choose' && <Chosen />}
                {tab === 'slide' && <Slid />}
                {tab === 'type' && <Typed />}
              </div>
            </PullToRefresh>
          </div>
        </Tabs>
      </div>
    </PageFrame>
  )
}

const orders = ['कीमत: कम से ज़्यादा', 'कीमत: ज़्यादा से कम', 'ट्रक मॉडल: कम से ज़्यादा']
/**
 * A label may be text or elements, while the key stays a plain string that can be stored and
 * printed.
 */
const days = [
  { key: 'today', label: 'Today' },
  { key: 'yesterday', label: 'Yesterday' },
  { key: 'week', label: 'Last 7 days' },
  {
    key: 'range',
    label: (
      <>
        Date range <CalendarDays size={16} />
      </>
    ),
  },
]

/**
 * The order is kept as an index into `orders`, the fuels as a list in the order they were ticked.
 * In the output, the list is joined by commas without spaces, as in "Diesel,CNG".
 */
function Chosen() {
  const [order, setOrder] = useState(0)
  const [fuels, setFuels] = useState(['Diesel'])
  const [day, setDay] = useState('today')
  // Starts undefined, so no length is selected and the output reads "undefined ft" at first.
  const [length, setLength] = useState<number>()
  return (
    <>
      <ChoiceChipRow label="Days" options={days} selected={day} onSelect={setDay} />
      <RadioGroup label="Order" className="divide-y divide-line">
        {orders.map((name, i) => (
          <RadioRow
            key={name}
            chosen={order === i}
            onChoose={() => setOrder(i)}
            className="flex-row-reverse"
          >
            {name}
          </RadioRow>
        ))}
      </RadioGroup>
      <div>
        {['Diesel', 'CNG'].map(fuel => (
          <CheckboxRow
            key={fuel}
            checked={fuels.includes(fuel)}
            onChange={on => setFuels(on ? [...fuels, fuel] : fuels.filter(one => one !== fuel))}
          >
            {fuel} (12)
          </CheckboxRow>
        ))}
        <CheckboxRow checked>National permit</CheckboxRow>
      </div>
      <ChoiceGrid
        label="Length"
        options={[17, 19, 20, 22].map(key => ({ key, label: `${key} ft` }))}
        selected={length}
        onSelect={setLength}
      />
      <ChoiceChipWrap
        label="Popular"
        options={['Tata 407', 'Eicher 1110', 'Tata Ace', 'Bolero'].map(key => ({
          key,
          label: (
            <>
              <TrendingUp size={16} /> {key}
            </>
          ),
        }))}
        onSelect={() => {}}
      />
      <output>{`${orders[order]}, ${fuels}, ${day}, ${length} ft`}</output>
    </>
  )
}

/**
 * Moving a slider updates its value continuously, and only the release adds an entry to the
 * output. The price handles stay at least 300,000 apart, three steps of 100,000. The last slider
 * is given 9 with a maximum of 5 and ignores moves, to show a value outside its range.
 */
function Slid() {
  const [km, setKm] = useState(200_000)
  const [range, setRange] = useState<SliderRange>([0, 4_000_000])
  const [choices, setChoices] = useState<string[]>([])
  // Builds on the latest list, not the one of this render, so releases in quick succession don't
  // overwrite each other.
  const choose = (text: string) => setChoices(choices => [...choices, text])
  return (
    <>
      <div className="px-8 pt-48">
        <Slider
          label="Kilometres"
          min={0}
          max={500_000}
          step={10_000}
          value={km}
          onMove={setKm}
          onRelease={km => choose(`${km} km`)}
          tip={km => `${formatIndianNumber(km, 3)} Km`}
        />
      </div>
      <div className="h-240 self-start">
        <RangeSlider
          label="Price"
          vertical
          min={0}
          max={4_000_000}
          step={100_000}
          minDistance={300_000}
          range={range}
          onMove={setRange}
          onRelease={([from, to]) => choose(`${from} to ${to}`)}
          tip={formatCompactRupees}
          className="text-success"
        />
      </div>
      <Slider label="Far beyond" min={0} max={5} step={1} value={9} onMove={() => {}} />
      <output>{choices.join(', ')}</output>
    </>
  )
}

const places = ['Pune', 'Puri', 'Nashik', 'Nagpur']

function Typed() {
  const [phone, setPhone] = useState('')
  const [place, setPlace] = useState('')
  const [found, setFound] = useState<string[]>([])
  // Tells "nothing searched" from "nothing found": the empty view needs a searched text as well as
  // an empty result.
  const [searched, setSearched] = useState('')
  // Matches anywhere in the name and in either case: "pu" finds Pune and Puri, and also Nagpur. An
  // empty text clears the suggestions instead of matching every place.
  const search = (text: string) => {
    setSearched(text)
    setFound(text ? places.filter(name => name.toLowerCase().includes(text.toLowerCase())) : [])
  }
  return (
    <>
      <PhoneNumberField placeholder="Driver's number" value={phone} onChanged={setPhone} />
      <div>
        <SearchField
          placeholder="Search your city"
          minLength={2}
          value={place}
          onChanged={setPlace}
          onSearch={search}
        />
        <SuggestionList
          suggestions={found}
          row={name => name}
          onPick={name => {
            // Clearing `searched` together with the suggestions matters: if it stayed, the empty
            // list would bring up "No such city" right after a successful pick.
            setPlace(name)
            setFound([])
            setSearched('')
          }}
        />
        {searched && found.length === 0 && (
          <EmptyView title="No such city" text="Please check the letters, or choose on the map.">
            <AppButton.outlined label="Map" className="px-24" />
          </EmptyView>
        )}
      </div>
      <output>{`${phone}, ${place}`}</output>
    </>
  )
}
