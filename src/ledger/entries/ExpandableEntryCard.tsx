import type { LedgerEntry } from '../api/entries'
import { useLedgerRoutes } from '../routes'
import { LedgerEntryRow } from './LedgerEntryRow'

type ExpandableEntryCardProps = {
  entry: LedgerEntry
  isOpen: boolean
  onTap: (row: HTMLElement) => void
  onDelete: () => void
}

/** One entry. Tapped, it can be edited or deleted. */
export function ExpandableEntryCard({ entry, isOpen, onTap, onDelete }: ExpandableEntryCardProps) {
  const { open } = useLedgerRoutes()
  return (
    <article className="mb-8 rounded-6 border border-black/12">
      <button
        type="button"
        aria-expanded={isOpen}
        className="min-h-56 w-full px-12 py-8"
        onClick={({ currentTarget }) => onTap(currentTarget)}
      >
        <LedgerEntryRow entry={entry} />
      </button>
      {isOpen && (
        <div className="px-12 pb-12">
          <p className="regular-14 mb-8 text-center">Tap below to edit or delete this entry</p>
          <div className="medium-14 flex gap-8 *:min-h-44 *:grow *:basis-0 *:rounded-8 *:border">
            <button
              type="button"
              className="border-brand text-brand"
              onClick={() => open('entry_screen', { entry })}
            >
              Edit
            </button>
            <button type="button" className="border-danger text-danger" onClick={onDelete}>
              Delete
            </button>
          </div>
        </div>
      )}
    </article>
  )
}
