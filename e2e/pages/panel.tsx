import '../../src/styles.css'
import { useState } from 'react'
import { createRoot } from 'react-dom/client'
import { SlidingPanel } from '../../src/widgets/SlidingPanel'
import { SlidingPanelController } from '../../src/widgets/slidingPanelController'

/** What a test looks into and changes from outside. */
export type PanelPage = {
  controller: SlidingPanelController
  /** Everything that the screen was told, in order. */
  notices: string[]
  show(changes: Partial<PanelSetting>): void
}

/**
 * Rows and footer shape the content. The other fields are handed to the panel under the same
 * names, so they must match its props.
 */
type PanelSetting = {
  rows: number
  collapsedHeight: number
  openHeight: number
  draggable: boolean
  initialState: 'OPEN' | 'CLOSED'
  footer: boolean
}

declare global {
  interface Window {
    panel: PanelPage
  }
}

const controller = new SlidingPanelController()
const notices: string[] = []
/**
 * Gives back a handler, so it can be called while drawing without logging anything.
 */
const tell = (notice: string) => () => void notices.push(notice)

function PanelHarness() {
  // The setter is named show and takes the whole setting. The hash is read only for the first
  // render, and only "#open" starts the panel open.
  const [setting, show] = useState<PanelSetting>({
    rows: 100,
    collapsedHeight: 150,
    openHeight: 440,
    draggable: true,
    initialState: location.hash === '#open' ? 'OPEN' : 'CLOSED',
    footer: false,
  })
  // Takes out the two fields that need handling here, so that the spread below passes on just the
  // rest.
  const { rows, footer, ...panel } = setting
  window.panel = {
    controller,
    notices,
    // Merges into the latest setting, so two calls in a row both count. React may draw the change
    // after the call has returned.
    show: changes => show(setting => ({ ...setting, ...changes })),
  }
  return (
    <SlidingPanel
      {...panel}
      controller={controller}
      onOpened={tell('opened')}
      onClosed={tell('closed')}
      onScrolled={tell('scrolled')}
      above={
        <div className="mb-12 ml-16 flex w-fit gap-8">
          <button type="button" className="option-tile medium-14 px-12 py-8" onClick={tell('chip')}>
            Share location
          </button>
        </div>
      }
      footer={footer && <button type="button">Back to map</button>}
      body={
        <div
          data-testid="map"
          className="h-full touch-none bg-brand-soft"
          onPointerDown={tell('map down')}
          onPointerMove={tell('map move')}
          onPointerUp={tell('map up')}
        />
      }
    >
      <div
        data-testid="handle"
        className="sticky top-0 flex justify-center rounded-t-12 bg-white py-8"
      >
        <div className="h-3 w-50 rounded-8 bg-line" />
      </div>
      {Array.from({ length: rows }, (_, i) => (
        <button
          key={String(i)}
          type="button"
          className="medium-14 block h-56 w-full border-b border-edge px-16 text-left"
          onClick={tell(`row ${i + 1}`)}
        >
          Place {i + 1}
        </button>
      ))}
    </SlidingPanel>
  )
}

createRoot(document.getElementById('app')!).render(<PanelHarness />)
