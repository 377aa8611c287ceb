import type { ReactNode } from 'react'

/** What is wrong with the field above it. */
export const FieldError = ({ children }: { children: ReactNode }) => (
  <p role="alert" className="regular-12 mt-4 text-right text-wrong">
    {children}
  </p>
)
