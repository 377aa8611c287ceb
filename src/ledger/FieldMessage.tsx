import type { ReactNode } from 'react'

/** What is wrong with the amount above it. */
export const FieldMessage = ({ children }: { children: ReactNode }) => (
  <p role="alert" className="regular-12 mt-4 text-right text-[#ca2118]">
    {children}
  </p>
)
