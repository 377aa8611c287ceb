import '../../src/styles.css'
import { StrictMode, useState } from 'react'
import { createRoot } from 'react-dom/client'
import { LottieAnimation } from '../../src/widgets/LottieAnimation'

createRoot(document.getElementById('app')!).render(
  <StrictMode>
    <Stage />
  </StrictMode>,
)

function Stage() {
  const [open, setOpen] = useState(true)
  return (
    <>
      <button type="button" onClick={() => setOpen(false)}>
        Close
      </button>
      {open && (
        <LottieAnimation
          address="https://animations.test/truck.json"
          width={100}
          height={100}
          fallback="A truck"
        />
      )}
    </>
  )
}
