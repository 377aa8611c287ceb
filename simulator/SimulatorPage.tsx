/*
 * Draws the controls beside the phone and the message log. The controls keep no state: each shows
 * a value of the host and writes the new one straight into the host's switches, phone or service
 * settings. A choice becomes visible once the host's `changes` tells of it and the whole page is
 * drawn again. Choices whose names match fields of the state go through `ChoiceTable`; those that
 * need a conversion are written out one by one.
 */
import { useSyncExternalStore } from 'react'
import type { SimulatedHost } from './host'
import { languages } from './hostAnswers'
import { MessageLog } from './MessageLog'
import type { Choices } from './moduleHost'
import { features, moduleChoices } from './modules'
import { PhoneView } from './PhoneView'
import type { Permission, PhoneState } from './phone/state'
import { trucks } from './tracking/fleet'

/**
 * The record type demands a label for each permission, so a new one fails the type check until it
 * is named here.
 */
const permissions: Record<Permission, string> = {
  granted: 'Granted',
  refused: 'Refused',
  'refused for good': 'Refused for good',
}

/**
 * The keys must be names of fields in the phone's state, because `ChoiceTable` reads and writes by
 * them. The keys of `options` are the stored values: 'Switched off' stores `off` as the location.
 * `satisfies` checks both against the state's type.
 */
const phoneChoices = {
  screen: {
    label: 'Screen',
    options: { '320x568': 'Small', '360x640': 'Usual', '360x800': 'Tall', '412x915': 'Large' },
  },
  location: { label: 'Location', options: { ...permissions, off: 'Switched off' } },
  contacts: { label: 'Contacts', options: permissions },
  camera: { label: 'Camera', options: permissions },
  gallery: { label: 'Gallery', options: permissions },
  nearbyDevices: { label: 'Nearby devices', options: permissions },
  bluetooth: { label: 'Bluetooth', options: { on: 'On', off: 'Off', refused: 'Stays off' } },
  tracker: {
    label: 'Tracker',
    options: {
      replies: 'Replies',
      refuses: 'Refuses',
      silent: 'Silent',
      disconnects: 'Disconnects',
      missing: 'Out of reach',
    },
  },
} satisfies { [Name in keyof PhoneState]?: Setting<PhoneState[Name]> }

/**
 * Where a field allows only certain texts, the record needs an option for each of them and takes
 * no others.
 */
type Setting<Value> = { label: string; options: Record<Value & string, string> }

export function SimulatorPage({ host }: { host: SimulatedHost }) {
  // The host remains the same object while its fields change, so React could not see a change by
  // comparing it. The count is a new number after each change and makes the page draw.
  useSyncExternalStore(host.changes.subscribe, host.changes.count)
  const { switches, phone } = host
  // The chosen text carries both sizes: '360x640' becomes a width of 360 and a height of 640.
  const [width, height] = phone.screen.split('x').map(Number)
  const { settings } = host.services
  return (
    <div className="simulator">
      <aside className="controls">
        <h1>Simulated host</h1>
        <p className="hint">
          Plays the host app, the phone and the services for the modules in the frame.
        </p>
        <section>
          <h2>Modules</h2>
          <div className="modules">
            {features.map(({ key, name }) => (
              <button
                key={key}
                type="button"
                className="module"
                aria-pressed={host.openFeature === key}
                onClick={() => void host.routeTo(key)}
              >
                {name}
                <code>{key}</code>
              </button>
            ))}
          </div>
        </section>
        <section>
          <h2>Host</h2>
          <Choice
            label="Vehicle"
            value={String(switches.vehicle)}
            options={Object.fromEntries(trucks.map(({ id, number }) => [id, number]))}
            choose={id => {
              // A select gives texts, but the state holds the truck's id as a number, so it is
              // turned into a text for showing and back here.
              switches.vehicle = Number(id)
            }}
          />
          <ChoiceTable choices={moduleChoices} state={switches} />
          <Choice
            label="Language"
            value={switches.language}
            options={languages}
            choose={language => {
              switches.language = language
            }}
          />
          <Switch
            label="Header map is missing"
            on={switches.headers === 'missing'}
            turn={on => {
              // A switch knows only on and off while the state holds words. Here and for the
              // network and WhatsApp below, on stands for the trouble: the header map is missing.
              switches.headers = on ? 'missing' : 'given'
            }}
          />
          <Switch
            label="Host does not answer"
            on={switches.silent}
            turn={on => {
              switches.silent = on
            }}
          />
        </section>
        <section>
          <h2>Services</h2>
          <Choice
            label="Commands"
            value={commandsAre(settings)}
            options={{ followed: 'Followed', refused: 'Refused', ignored: 'Not followed' }}
            choose={fate => {
              // Both flags are written at each choice, so that the one chosen before is taken
              // back. 'refused' gives true and false, 'ignored' false and true, 'followed' false
              // twice.
              settings.refuseCommands = fate === 'refused'
              settings.ignoreCommands = fate === 'ignored'
            }}
          />
        </section>
        <section>
          <h2>Phone</h2>
          <ChoiceTable choices={phoneChoices} state={phone} />
          <Switch
            label="Offline"
            on={phone.network === 'offline'}
            turn={on => {
              phone.network = on ? 'offline' : 'online'
            }}
          />
          <Switch
            label="WhatsApp is missing"
            on={phone.whatsApp === 'missing'}
            turn={on => {
              phone.whatsApp = on ? 'missing' : 'installed'
            }}
          />
        </section>
      </aside>
      <main>
        <PhoneView host={host} width={width} height={height} />
      </main>
      <MessageLog host={host} />
    </div>
  )
}

/**
 * Turns the two flags back into the one option that the select shows. If both were set, the
 * refusal would win.
 */
function commandsAre({ refuseCommands, ignoreCommands }: SimulatedHost['services']['settings']) {
  if (refuseCommands) return 'refused'
  return ignoreCommands ? 'ignored' : 'followed'
}

/** What is chosen lands in the state, under the name of the choice. */
function ChoiceTable<State extends object>(props: { choices: Choices; state: State }) {
  // Writes into the state object itself, not into a copy, for the host reads that same object. The
  // value is made a text only to match an option; what is written back is the option's key as
  // text.
  return Object.entries(props.choices).map(([name, { label, options }]) => (
    <Choice<string>
      key={name}
      label={label}
      value={String(props.state[name as keyof State])}
      options={options}
      choose={value => Object.assign(props.state, { [name]: value })}
    />
  ))
}

/**
 * One type parameter ties the value, the options and the handler together, so a handler gets only
 * keys that `options` has.
 */
function Choice<Value extends string>(props: {
  label: string
  value: Value
  options: Record<Value, string>
  choose: (value: Value) => void
}) {
  // The cast holds because the select offers nothing but the keys of `options`.
  return (
    <label>
      {props.label}
      <select value={props.value} onChange={event => props.choose(event.target.value as Value)}>
        {Object.entries<string>(props.options).map(([value, name]) => (
          <option key={value} value={value}>
            {name}
          </option>
        ))}
      </select>
    </label>
  )
}

/**
 * The box shows `on` and not its own state, so `turn` must change what `on` is read from, or the
 * tick goes back.
 */
function Switch(props: { label: string; on: boolean; turn: (on: boolean) => void }) {
  return (
    <label>
      {props.label}
      <input
        type="checkbox"
        checked={props.on}
        onChange={event => props.turn(event.target.checked)}
      />
    </label>
  )
}
