import { Truck } from 'lucide-react'
import type { ReactNode } from 'react'
import { type PageOpener, useNavigator, usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { LoadView } from '../../../widgets/LoadView'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import type { VehicleSpecOptions } from '../../api/filters'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { VehicleSpecStore } from '../../sharedStores'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { type ChosenFilter, isChosen, labelOf, ofKind } from '../filters/chosenFilters'

type Question = {
  kind: 'brand' | 'body' | 'length'
  title: string
  confirm: string
  /** How events name the sheet, a choice, its value and the end. */
  events: { sheet: string; click: string; value: string; confirm: string }
  options: (spec: VehicleSpecOptions) => { filter: ChosenFilter; logoUrl?: string | null }[]
}

/** The buyer is asked one after the other. */
const questions: Question[] = [
  {
    kind: 'brand',
    title: 'किस ब्रांड का ट्रक खरीदना चाहतें हैं?',
    confirm: 'ब्रांड चुनें',
    events: {
      sheet: 'brand_bottom_sheet',
      click: 'brand_click',
      value: 'brand_name',
      confirm: 'select_brand_btn',
    },
    options: spec =>
      spec['vehicle-brands'].flatMap(({ key, text, logoUrl }) => {
        const id = Number(key)
        const filter = { kind: 'brand', id, name: text ?? '', groups: [] } as const
        return Number.isInteger(id) ? [{ filter, logoUrl }] : []
      }),
  },
  {
    kind: 'body',
    title: 'कौनसी ट्रक बॉडी खरीदना चाहतें हैं?',
    confirm: 'बॉडी-प्रकार चुनें',
    events: {
      sheet: 'truck_body_bottom_sheet',
      click: 'truck_body_click',
      value: 'body_name',
      confirm: 'select_body_btn',
    },
    options: spec =>
      spec['body-types'].map(({ key, text, logoUrl }) => ({
        filter: { kind: 'body', key: key ?? '', text: text ?? '' },
        logoUrl,
      })),
  },
  {
    kind: 'length',
    title: 'कितनी लम्बाई (ft) का ट्रक खरीदना चाहतें है?',
    confirm: 'लम्बाई चुने',
    events: {
      sheet: 'truck_length_bottom_sheet',
      click: 'truck_length_click',
      value: 'length_value',
      confirm: 'select_length_btn',
    },
    options: spec => spec.len.map(feet => ({ filter: { kind: 'length', text: String(feet) } })),
  },
]

/** Asks the buyer what he looks for. */
export function openQuickFilterSheet(navigator: PageOpener, place = 0) {
  return showTransparentBottomSheet(navigator, <QuickFilterSheet place={place} />)
}

function QuickFilterSheet({ place }: { place: number }) {
  const page = usePage()
  const navigator = useNavigator()
  const store = useHolder(BuyerFilterStore)
  const { filters } = useHolderState(store)
  const question = questions[place]!
  const { kind, events } = question
  const track = (event: string, value: string) =>
    MarketplaceTracker.trackClick(event, 'buy_truck', events.sheet, { [events.value]: value })
  useOpened(() => MarketplaceTracker.trackView(events.sheet, 'buy_truck', 'bottom_sheet'))

  function toggle(filter: ChosenFilter) {
    const selected = !isChosen(filters, filter)
    if (selected) track(events.click, labelOf(filter))
    store.add({ kind: 'FilterToggled', filter, selected })
  }
  function confirm() {
    page.close()
    track(events.confirm, ofKind(filters, kind).map(labelOf).join(', '))
    if (place + 1 < questions.length) openQuickFilterSheet(navigator, place + 1)
  }
  return (
    <CloseableBottomSheet
      header={<TruckBadge />}
      onClose={() => MarketplaceTracker.trackCrossButton(events.sheet, 'buy_truck')}
    >
      <div className="px-16 pt-40 pb-16">
        <h2 className="semiBold-16 text-center">{question.title}</h2>
        <Options question={question}>
          {({ filter, logoUrl }) => (
            <FilterOptionTile
              key={labelOf(filter)}
              label={labelOf(filter)}
              logoUrl={logoUrl}
              selected={isChosen(filters, filter)}
              onTap={() => toggle(filter)}
            />
          )}
        </Options>
        <AppButton.filled label={question.confirm} onTap={confirm} />
      </div>
    </CloseableBottomSheet>
  )
}

type OptionsProps = {
  question: Question
  children: (option: ReturnType<Question['options']>[number]) => ReactNode
}

function Options({ question, children }: OptionsProps) {
  const specification = useHolder(VehicleSpecStore)
  const spec = useHolderState(specification)
  useOpened(() => {
    if (spec.kind === 'VehicleSpecFailed') specification.send()
  })
  if (spec.kind !== 'VehicleSpecLoaded') {
    const failure = spec.kind === 'VehicleSpecFailed' && spec.error
    return <LoadView failure={failure} onRetry={failure ? () => specification.send() : undefined} />
  }
  return (
    <div className="grid max-h-[45vh] grid-cols-3 gap-8 overflow-y-auto py-16">
      {question.options(spec.data).map(children)}
    </div>
  )
}

type FilterOptionTileProps = {
  label: string
  logoUrl?: string | null
  selected: boolean
  onTap: () => void
}

const FilterOptionTile = ({ label, logoUrl, selected, onTap }: FilterOptionTileProps) => (
  <button
    type="button"
    aria-pressed={selected}
    className="option-tile regular-14 flex min-h-48 min-w-0 flex-col items-center justify-center gap-4 p-8 aria-pressed:font-medium aria-pressed:text-brand"
    onClick={onTap}
  >
    {logoUrl && <RemoteImage address={logoUrl} alt="" width={77} height={54} />}
    <span className="max-w-full truncate">{label}</span>
  </button>
)

const TruckBadge = () => (
  <span className="flex size-56 -translate-y-1/2 items-center justify-center rounded-full border-4 border-white bg-brand-soft text-brand">
    <Truck size={28} />
  </span>
)
