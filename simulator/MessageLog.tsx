/*
 * Draws the host's log as a list that can be filtered by kind and by words, with entries that
 * unfold to their full JSON. The log stays with the host and is read anew at each drawing; a timer
 * copies its count of changes into state, which makes React draw. The component itself keeps just
 * the filters and the place from which it shows. An entry with `to` is a message; one without it
 * is a request to the services.
 */
import { memo, useEffect, useLayoutEffect, useRef, useState } from 'react'
import type { LogEntry, SimulatedHost } from './host'

/**
 * Counts matches, not entries: the cut comes after the filters, so a search reaches back through
 * the whole log since it was cleared.
 */
const MOST_SHOWN = 300
/** Drawing takes time from the module, which runs in the same thread. */
const DRAWN_EVERY_MS = 500

const kinds = {
  host: 'To host',
  system: 'To system',
  phone: 'To phone',
  services: 'To services',
}
type Kind = keyof typeof kinds

/** Every message that passes, newest last. */
export function MessageLog({ host }: { host: SimulatedHost }) {
  const [words, setWords] = useState('')
  const [kind, setKind] = useState<Kind | 'all'>('all')
  // Clearing removes nothing from the host. With 40 entries logged, this becomes 40 and the list
  // starts at the entry after them.
  const [cleared, setCleared] = useState(0)
  const [, setDrawn] = useState(0)
  useEffect(() => {
    // Setting the same count again draws nothing, so a quiet log costs next to no time.
    const timer = setInterval(() => setDrawn(host.logChanges), DRAWN_EVERY_MS)
    return () => clearInterval(timer)
  }, [host])
  // The place is taken before anything is left out. As a key it stays with its entry, so an open
  // one remains open while the list around it changes.
  const shown = host.log
    .map((entry, place) => ({ entry, place }))
    .slice(cleared)
    .filter(({ entry }) => kind === 'all' || kindOf(entry) === kind)
    .filter(
      ({ entry }) => !words || JSON.stringify(entry).toLowerCase().includes(words.toLowerCase()),
    )
    .slice(-MOST_SHOWN)
    .reverse()
  return (
    <section className="log" aria-label="Messages">
      <header>
        <h2>Messages</h2>
        <button type="button" onClick={() => setCleared(host.log.length)}>
          Clear
        </button>
        <input
          type="search"
          placeholder="Filter by any word"
          value={words}
          onChange={event => setWords(event.target.value)}
        />
        <select value={kind} onChange={event => setKind(event.target.value as Kind | 'all')}>
          <option value="all">All</option>
          {Object.entries(kinds).map(([value, name]) => (
            <option key={value} value={value}>
              {name}
            </option>
          ))}
        </select>
      </header>
      <div className="entries">
        {shown.length === 0 && <p className="hint">Nothing yet. Open a module.</p>}
        {shown.map(({ entry, place }) => (
          <Entry key={place} entry={entry} failed={'error' in entry} />
        ))}
      </div>
    </section>
  )
}

/**
 * `failed` is a prop of its own because `memo` compares only props: an error put into an entry
 * that is already drawn leaves the object the same.
 */
const Entry = memo(({ entry, failed }: { entry: LogEntry; failed: boolean }) => {
  const [open, setOpen] = useState(false)
  const { title, note } = summary(entry)
  const details = useRef<HTMLDetailsElement>(null)
  // Runs when the JSON is already in the page, so the unfolded height counts for the scrolling.
  useLayoutEffect(() => {
    if (open) details.current!.scrollIntoView({ block: 'nearest' })
  }, [open])
  return (
    <details ref={details} onToggle={event => setOpen(event.currentTarget.open)}>
      <summary className={failed ? 'failed' : undefined}>
        <span className="kind" data-kind={kindOf(entry)}>
          → {kindOf(entry)}
        </span>
        <span>{title}</span>
        <small>{note}</small>
      </summary>
      {open && <pre>{JSON.stringify(entry, null, 2)}</pre>}
    </details>
  )
})

const kindOf = (entry: LogEntry): Kind => ('to' in entry ? entry.to : 'services')

function summary(entry: LogEntry) {
  if (!('to' in entry)) return { title: entry.path, note: entry.method }
  const { method, args } = entry
  // The arguments of an event come as JSON text and are parsed first, so that `brief` can find the
  // event's name.
  if (method === 'eventTrigger') return { title: method, note: brief(JSON.parse(args)) }
  // Arguments with a path are named by that path, since the method would be the same for many of
  // them.
  if (typeof args?.path !== 'string') return { title: method, note: brief(args) }
  return { title: args.path, note: [args.at, brief(args.ad)].join(' ') }
}

/**
 * Takes the event name if there is one, then a text as it is, then JSON: `{ event_name: 'x' }`
 * gives x, `{ a: 1 }` gives `{"a":1}`.
 */
function brief(value: any): string {
  if (value == null) return ''
  return value.event_name ?? (typeof value === 'string' ? value : JSON.stringify(value))
}
