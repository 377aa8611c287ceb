import { type ReactNode, useId, useLayoutEffect, useRef } from 'react'
import { useMovement, usePageOpen } from '../toolkit/ModulePages'
import { type OpenPage, type PageOpener, usePage } from '../toolkit/navigator'

/** Opens a sheet over the current page. Its `result` completes however the sheet closes. */
export function showTransparentBottomSheet<Result>(
  navigator: PageOpener,
  sheet: ReactNode,
): OpenPage<Result> {
  return navigator.push<Result>({ sheet: true, view: <SheetFrame>{sheet}</SheetFrame> })
}

/** A finger scrolls the sheet itself: pulled down to its end, it is dismissed. Its first heading names it. */
function SheetFrame({ children }: { children: ReactNode }) {
  const page = usePage()
  const scroller = useRef<HTMLDivElement>(null)
  const isPulled = useRef(false)
  const titleId = useId()
  const dismiss = () => page.dismiss()
  useMovement(scroller, { transform: 'translateY(100%)' }, usePageOpen())
  // biome-ignore lint/correctness/useExhaustiveDependencies: a sheet is set up once
  useLayoutEffect(() => {
    const sheet = scroller.current!
    const nameSheet = () => {
      const title = sheet.querySelector('h1, h2, h3')
      if (title) sheet.setAttribute('aria-labelledby', (title.id ||= titleId))
    }
    nameSheet()
    if (!sheet.contains(document.activeElement)) sheet.focus()
    const keepInSight = new ResizeObserver(() => {
      sheet.scrollTop = sheet.scrollHeight
      nameSheet() // what it shows may have come late
    })
    keepInSight.observe(sheet.lastElementChild!)
    const onPull = () => {
      isPulled.current = true
    }
    sheet.addEventListener('touchmove', onPull, { passive: true }) // or scrolling waits for it
    return () => {
      keepInSight.disconnect()
      sheet.removeEventListener('touchmove', onPull)
    }
  }, [])
  return (
    <div className="absolute inset-0 overflow-hidden bg-black/54">
      <div
        ref={scroller}
        role="dialog"
        aria-modal
        tabIndex={-1}
        className="absolute inset-0 snap-y snap-mandatory overflow-y-hidden overscroll-none pointer-coarse:overflow-y-auto outline-none no-scrollbar"
        onScrollEnd={() => {
          isPulled.current = false
        }}
        onScroll={({ currentTarget: sheet }) => {
          if (sheet.scrollTop >= 1) return
          if (isPulled.current) page.close()
          else sheet.scrollTop = sheet.scrollHeight // the browser went looking for something in it
        }}
        onClick={event => {
          const tapped = event.target as Element
          if (tapped === scroller.current || tapped.parentElement === scroller.current) dismiss()
        }}
        onKeyDown={event => event.key === 'Escape' && dismiss()}
      >
        <div className="h-full snap-start" />
        <div className="mx-auto flex max-h-[calc(100%-env(safe-area-inset-top))] w-full max-w-640 snap-end flex-col">
          {children}
        </div>
      </div>
    </div>
  )
}
