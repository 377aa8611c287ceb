type SecondTapGuardProps = {
  /** How many of the list the owner has taken away so far. */
  taken: number
}

/** Lies for a moment over a part of a list, so that a double tap takes away one thing and not also the next, which comes into its place. */
export const SecondTapGuard = ({ taken }: SecondTapGuardProps) =>
  taken > 0 && (
    <div
      key={taken}
      className="absolute inset-0 z-10"
      style={{ animation: 'vanish 0s 0.6s forwards' }}
    />
  )
