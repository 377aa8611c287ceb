/**
 * Draws a light grey line with equal space all around.
 */
export function InsetDivider() {
  return <hr className="m-16 border-[#eeeeee]" />
}
