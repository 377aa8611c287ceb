import type { ReactNode } from 'react'

type EmptyViewProps = {
  /** Address of a picture above the title. */
  picture?: string
  title: ReactNode
  text?: ReactNode
  /** What the owner can do about it. */
  children?: ReactNode
}

/** Says that there is nothing to show, and what comes next. */
export function EmptyView({ picture, title, text, children }: EmptyViewProps) {
  return (
    <div className="flex min-h-full flex-col items-center justify-center gap-8 p-24 text-center">
      {picture && <img src={picture} alt="" className="size-100" />}
      <p className="semiBold-16">{title}</p>
      {text && <p className="regular-14 max-w-264 text-balance text-dim">{text}</p>}
      {children && <div className="mt-4">{children}</div>}
    </div>
  )
}
