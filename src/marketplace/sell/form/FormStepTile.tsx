import { ChevronDown } from 'lucide-react'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { MarketplaceTracker } from '../../marketplaceTracker'

type FormStepTileProps = {
  title: string
  /** Takes the title's place while the tile is open. */
  subtitle?: string
  /** The value in words, seen while the tile is closed. */
  summary?: string | null
  isOpen: boolean
  onToggle: (open: boolean) => void
  children: ReactNode
}

/** One detail of a truck. Its content stays as the seller left it when the tile closes. */
export function FormStepTile({
  title,
  subtitle = title,
  summary,
  isOpen,
  onToggle,
  children,
}: FormStepTileProps) {
  const tile = useRef<HTMLElement>(null)
  const [wasOpened, setWasOpened] = useState(isOpen)
  if (isOpen && !wasOpened) setWasOpened(true)

  const told = useRef(isOpen)
  useEffect(() => {
    if (told.current === isOpen) return
    told.current = isOpen
    MarketplaceTracker.trackClick(
      isOpen ? 'down_arrow' : 'up_arrow',
      'vehicle_details_fetching',
      'vehicle_info_card',
      { characteristic_name: title },
    )
  }, [isOpen, title])
  useEffect(() => {
    if (isOpen) tile.current!.scrollIntoView({ block: 'start', behavior: 'smooth' })
  }, [isOpen])

  return (
    <section
      ref={tile}
      className="scroll-my-16 overflow-hidden rounded-12 border border-line bg-white"
    >
      <h2>
        <button
          type="button"
          aria-expanded={isOpen}
          className={`flex w-full items-center gap-8 px-16 text-left ${isOpen ? 'min-h-48 pt-8' : 'min-h-72 py-8'}`}
          onClick={() => onToggle(!isOpen)}
        >
          <span className="min-w-0 grow">
            <span className={isOpen ? 'medium-18' : 'regular-14 text-dim'}>
              {isOpen ? subtitle : title}
            </span>
            {!isOpen && summary && (
              <span className="semiBold-16 block wrap-anywhere">{summary}</span>
            )}
          </span>
          <ChevronDown
            size={28}
            className={`shrink-0 text-muted transition-transform ${isOpen ? 'rotate-180' : ''}`}
          />
        </button>
      </h2>
      {wasOpened && (
        <div hidden={!isOpen} className="px-16 pt-8 pb-16">
          {children}
        </div>
      )}
    </section>
  )
}
