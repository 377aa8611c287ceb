/*
 * Draws one Lottie animation and a button that takes it out of the tree for good, so both its
 * loading and its clean-up on unmount can be watched.
 */
import '../../src/styles.css'
import { useState } from 'react'
import { createRoot } from 'react-dom/client'
import { LottieAnimation } from '../../src/widgets/LottieAnimation'

createRoot(document.getElementById('app')!).render(<Stage />)

function Stage() {
  const [open, setOpen] = useState(true)
  return (
    <>
      <button type="button" onClick={() => setOpen(false)}>
        Close
      </button>
      {open && (
        <LottieAnimation address="https://animations.test/truck.json" width={100} height={100} />
      )}
    </>
  )
}
