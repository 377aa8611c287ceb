import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { usePage } from '../toolkit/navigator'

type AppBarProps = {
  title?: ReactNode
  /** Runs in place of closing the page. */
  onBack?: () => void
  /** Views at the right end. */
  children?: ReactNode
  className?: string
}

/** The top of a page: back arrow, title, and what the page adds. */
export function AppBar({ title, onBack, children, className = 'bg-white' }: AppBarProps) {
  const page = usePage()
  return (
    <header className={`flex min-h-56 shrink-0 items-center gap-4 px-4 ${className}`}>
      <button
        type="button"
        aria-label="Back"
        className="flex size-48 shrink-0 items-center justify-center"
        onClick={onBack ?? (() => page.close())}
      >
        <ArrowLeft size={24} />
      </button>
      {title ? (
        <h1 className="medium-18 min-w-0 grow py-6 select-text last:pr-12">{title}</h1>
      ) : (
        <div className="grow" />
      )}
      {children}
    </header>
  )
}
