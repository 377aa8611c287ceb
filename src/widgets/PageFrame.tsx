import type { ReactNode } from 'react'

type PageFrameProps = {
  appBar?: ReactNode
  /** Stays below the scrolling content. */
  footer?: ReactNode
  /** The page's colours. */
  className?: string
  children: ReactNode
}

/** A whole page. It alone knows the safe areas; its content scrolls, or fills it with `h-full`. */
export function PageFrame({ appBar, footer, className = 'bg-white', children }: PageFrameProps) {
  return (
    <div className={`absolute inset-0 flex flex-col safe-area ${className}`}>
      {appBar}
      <main
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
        tabIndex={0}
        className="relative min-h-0 grow overflow-y-auto -outline-offset-2"
      >
        {children}
      </main>
      {footer}
    </div>
  )
}
