/*
 * Writes the heading of a truck's card: a title from brand, model, year and fuel, then a wrapping
 * line of facts. The title is built apart from the view, so that TruckListingCard can use the same
 * words in its label.
 */
import { formatIndianNumber } from '../../../core/formats'
import type { ListingCard } from '../../api/listings'

/** What truck it is, in two lines. */
export function ListingHeadline({ listing }: { listing: ListingCard }) {
  const { vehicle_km, gvw, vehicle_length } = listing
  // An empty or zero reading becomes NaN. Number('') would give 0, which passes isInteger and
  // would show as a distance.
  const km = Number(vehicle_km || Number.NaN)
  // A false first entry is filtered out before drawing, so no lone dot stays behind.
  const facts = [
    Number.isInteger(km) && `${formatIndianNumber(km, 2)} Km`,
    `GVW: ${formatIndianNumber(gvw, 2)} kg`,
    `${vehicle_length} ft लम्बाई`,
  ]
  return (
    <>
      <h2 className="bold-18 truncate">{`${titleOf(listing)} मॉडल`}</h2>
      <div className="overflow-hidden">
        {/* The dot of the first in a line lies out of sight. */}
        <p className="medium-14 -ml-12 flex flex-wrap gap-x-8 text-muted">
          {facts.filter(Boolean).map(fact => (
            <span key={String(fact)} className="flex items-center gap-8 whitespace-nowrap">
              <span className="size-4 rounded-full bg-current" />
              {fact}
            </span>
          ))}
        </p>
      </div>
    </>
  )
}

export const titleOf = ({ brand, model, model_year, fuel_type }: ListingCard) =>
  `${brand} ${model}, ${model_year} ${fuel_type}`
