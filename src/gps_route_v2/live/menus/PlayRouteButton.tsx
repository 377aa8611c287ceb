import { CirclePlay } from 'lucide-react'
import { useEffect } from 'react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { ScreenMemory } from '../../screenMemory'

/** Looks like a button; the area around it takes the taps. */
export function PlayRouteButton({ collapsed = false }: { collapsed?: boolean }) {
  return (
    <div
      className={`floating medium-12 flex h-40 items-center gap-8 overflow-hidden rounded-[20px] px-8 whitespace-nowrap text-brand transition-[max-width] duration-400 ${collapsed ? 'max-w-40' : 'max-w-160'}`}
    >
      <CirclePlay size={24} className="shrink-0" aria-hidden />
      Play Route
    </div>
  )
}

/** Shrinks to its picture after three seconds, once for each start of the module. */
export function PlayRouteExpandingButton() {
  const memory = useHolder(ScreenMemory)
  const { playRouteButtonCollapsed: collapsed } = useHolderState(memory)
  useEffect(() => {
    if (collapsed) return
    const timer = setTimeout(() => memory.add({ playRouteButtonCollapsed: true }), 3000)
    return () => clearTimeout(timer)
  }, [memory, collapsed])
  return <PlayRouteButton collapsed={collapsed} />
}
