/**
 * Lies over its positioned box for a moment after it was drawn first. It belongs over what comes into the
 * place of a tapped button: the second tap of a double tap must not reach that. Another `key` starts it anew.
 */
export const SecondTapGuard = () => (
  <div
    className="pointer-events-auto absolute inset-0 z-10"
    style={{ animation: 'vanish 0s 0.6s forwards' }}
  />
)
