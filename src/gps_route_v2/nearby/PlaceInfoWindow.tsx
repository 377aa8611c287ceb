/** Names a place on the map. */
export function PlaceInfoWindow({ title, subtitle }: { title: string; subtitle?: string | null }) {
  // A null, missing or empty subtitle leaves out its line, so the window shrinks to the title.
  return (
    <div className="max-w-300 rounded-8 bg-black/55 px-12 py-8 text-white">
      <p className="medium-14">{title}</p>
      {subtitle && <p className="regular-12 text-white/80">{subtitle}</p>}
    </div>
  )
}
