import { useLayoutEffect, useRef } from 'react'
import { useBackKey } from '../toolkit/navigator'
import { Spinner } from './Spinner'

/** Covers the page that draws it, and takes its taps, keys and the phone's back key. */
export function BlockingLoader({ barrier = '#ffffff99' }: { barrier?: string }) {
  const cover = useRef<HTMLDivElement>(null)
  useBackKey(() => console.log('called will pop <><><'), 'loader')
  useLayoutEffect(() => {
    const focused = document.activeElement as HTMLElement | null
    cover.current!.focus()
    return () => focused?.focus()
  }, [])
  return (
    <div
      ref={cover}
      role="alertdialog"
      aria-modal
      aria-label="Please wait"
      tabIndex={-1}
      className="fixed inset-0 z-50 flex items-center justify-center outline-none"
      style={{ background: barrier }}
      onKeyDown={event => event.preventDefault()}
    >
      <BlockingLoaderIndicator />
    </div>
  )
}

function BlockingLoaderIndicator() {
  return <Spinner className="size-36 text-[#2196f3]" />
}
