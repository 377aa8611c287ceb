import { useRef } from 'react'
import { useScreenHeight } from '../../../widgets/useScreenHeight'

/** Whether the phone's keyboard takes the lower part of the screen. */
export function useKeyboardOpen(): boolean {
  const height = useScreenHeight()
  const whole = useRef({ width: 0, height: 0 })
  if (innerWidth !== whole.current.width || height > whole.current.height)
    whole.current = { width: innerWidth, height }
  return height < whole.current.height && !!document.activeElement?.matches(':read-write')
}
