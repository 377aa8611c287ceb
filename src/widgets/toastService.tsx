import { showToast } from './toast'

let removeShown = () => {}

/** One short message at a time, such as "Added to saved", over whichever page is open. */
export const ToastService = {
  show(message: string, place?: 'center'): void {
    const centered = place === 'center' || isTyping()
    removeShown()
    removeShown = showToast(<p className="text-center">{message}</p>, 3000, {
      edge: centered ? 'middle' : 'bottom',
      wide: true,
    })
  },
}

/** The phone's keyboard is open then, and covers the bottom. */
function isTyping() {
  return !!document.activeElement?.matches('input, textarea')
}
