import { showOverlay } from './overlay'

const SHOWN_MS = 3000
const FADE_MS = 350

let removeShown = () => {}

/** One short message at a time, such as "Added to saved", over whichever page is open. */
export const ToastService = {
  show(message: string, place?: 'center'): void {
    const centered = place === 'center' || isTyping()
    removeShown()
    removeShown = showOverlay(
      <div
        className={`absolute inset-0 flex p-16 pb-48 ${centered ? 'items-center' : 'items-end'}`}
        style={{
          animation: `appear ${FADE_MS}ms, appear ${FADE_MS}ms ${SHOWN_MS + FADE_MS}ms reverse forwards`,
        }}
      >
        <p
          role="alert"
          className={`flex min-h-48 grow items-center justify-center rounded-6 px-16 py-8 text-center text-white ${place ? 'regular-16 bg-black' : 'regular-12 bg-dark'}`}
        >
          {message}
        </p>
      </div>,
      SHOWN_MS + 2 * FADE_MS,
    )
  },
}

/** The phone's keyboard is open then, and covers the bottom. */
function isTyping() {
  return !!document.activeElement?.matches('input, textarea')
}
