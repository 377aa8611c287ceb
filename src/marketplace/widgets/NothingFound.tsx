/** In the place of what a search would list. */
export const NothingFound = () => (
  <p className="regular-14 p-24 text-center text-grey">{NOTHING_FOUND}</p>
)

export const NOTHING_FOUND = 'कोई परिणाम नहीं मिला'
