import type { ReactNode } from 'react'
import { createRoot } from 'react-dom/client'

/** Shows a view over all pages, whichever open or close below it. Answers how to end it early. */
export function showOverlay(view: ReactNode, forMs: number): () => void {
  const layer = document.createElement('div')
  layer.className = 'pointer-events-none fixed inset-safe z-50'
  document.body.append(layer)
  const root = createRoot(layer)
  root.render(view)
  const remove = () => {
    clearTimeout(removal)
    root.unmount()
    layer.remove()
  }
  const removal = setTimeout(remove, forMs)
  return remove
}
