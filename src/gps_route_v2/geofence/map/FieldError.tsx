type FieldErrorProps = { children: string; className?: string }

/** Says what is wrong above it, and comes into sight for that. */
export const FieldError = ({ children, className = '' }: FieldErrorProps) => (
  <p ref={show} role="alert" className={`medium-12 scroll-m-16 pt-8 text-danger ${className}`}>
    {children}
  </p>
)

const show = (text: HTMLElement | null) => text?.scrollIntoView({ block: 'nearest' })
