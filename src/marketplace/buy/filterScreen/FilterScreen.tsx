import { X } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { PageFrame } from '../../../widgets/PageFrame'
import { marketplaceTraces } from '../../marketplaceTraces'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { KeptViews } from '../../widgets/KeptViews'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { type FilterSectionKey, filterSections } from '../filters/filterSections'
import { BodyTypeGrid } from './BodyTypeGrid'
import { BrandSearchPanel } from './BrandSearchPanel'
import { CountedCheckboxes } from './CountedCheckboxes'
import { FilterActionBar } from './FilterActionBar'
import { PriceRangeSection } from './PriceRangeSection'
import { useKeyboardOpen } from './useKeyboardOpen'

const sections: Record<FilterSectionKey, { title: string; view: ReactNode }> = {
  BODY_F: { title: 'कृपया ट्रक के बॉडी प्रकार को चुनें', view: <BodyTypeGrid /> },
  PRICE_RANGE_F: { title: 'कीमत की सीमा', view: <PriceRangeSection /> },
  BRAND_MODEL_F: { title: 'कृपया ट्रक के ब्रांड और मॉडल को चुनें', view: <BrandSearchPanel /> },
  FUEL_F: { title: 'ट्रक का ईंधन प्रकार चुनें', view: <CountedCheckboxes kind="FUEL_F" /> },
  GVW_F: { title: 'ट्रक का GVW चुनें', view: <CountedCheckboxes kind="GVW_F" /> },
  VEHICLE_LENGTH_F: {
    title: 'ट्रक की लम्बाई चुनें',
    view: <CountedCheckboxes kind="VEHICLE_LENGTH_F" />,
  },
}

/** All filters. Each choice counts at once. */
export function FilterScreen({ section }: { section: FilterSectionKey }) {
  const page = usePage()
  /** The one in sight first. */
  const [seen, setSeen] = useState([section])
  const [clearings, setClearings] = useState(0)
  const isTyping = useKeyboardOpen()
  useOpened(() => {
    MarketplaceTracker.trackScreenView('filter_screen')
    marketplaceTraces.stopPerfTrace('buySell_F52')
  })
  const close = () => {
    page.close()
    MarketplaceTracker.trackCrossButton('top_nav', 'filter_screen')
  }
  const show = (key: FilterSectionKey) =>
    setSeen(before => [key, ...before.filter(other => other !== key)])
  return (
    <PageFrame
      appBar={
        <header className="flex min-h-56 shrink-0 items-center border-b border-line px-4">
          <AppButton.icon label="Close" onTap={close}>
            <X className="text-ink" />
          </AppButton.icon>
          <h1 className="medium-18">फ़िल्टर</h1>
        </header>
      }
      footer={!isTyping && <FilterActionBar onCleared={() => setClearings(clearings + 1)} />}
    >
      <div className="flex h-full">
        <SectionMenu shown={seen[0]!} onShow={show} />
        <KeptViews
          key={clearings}
          seen={seen}
          view={key => (
            <>
              <h2 className="medium-16 mb-8">{sections[key].title}</h2>
              {sections[key].view}
            </>
          )}
          className="min-w-0 grow overflow-y-auto p-16"
        />
      </div>
    </PageFrame>
  )
}

type SectionMenuProps = { shown: FilterSectionKey; onShow: (section: FilterSectionKey) => void }

function SectionMenu({ shown, onShow }: SectionMenuProps) {
  const { filters } = useHolderState(useHolder(BuyerFilterStore))
  return (
    <nav className="w-112 shrink-0 overflow-y-auto bg-page">
      {filterSections.map(({ key, label, filters: own }) => {
        const isShown = key === shown
        const hasChoice = filters.some(({ kind }) => (own as readonly string[]).includes(kind))
        return (
          <button
            key={key}
            type="button"
            aria-current={isShown || undefined}
            className="medium-14 relative flex min-h-56 w-full items-center gap-6 px-12 py-8 text-left aria-[current]:bg-white aria-[current]:text-brand"
            onClick={() => {
              MarketplaceTracker.trackClick('filter_click', 'filter_screen', 'filter_value_card', {
                filter_type: label,
              })
              onShow(key)
            }}
          >
            <span
              className={`absolute inset-y-0 left-0 w-4 rounded-r-4 bg-brand transition-transform duration-200 ${isShown ? '' : 'scale-y-0'}`}
            />
            {hasChoice && !isShown && <span className="size-6 shrink-0 rounded-full bg-brand" />}
            {label}
          </button>
        )
      })}
    </nav>
  )
}
