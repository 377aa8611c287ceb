/*
 * Lists brands with a checkbox each, and under an opened brand its models. What is ticked comes
 * from the store's filters, so a tap only sends an event and the boxes follow the store. A row
 * keeps for itself just whether it is open and which models were loaded for it.
 */
import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { CheckboxRow } from '../../../widgets/choiceRows'
import type { BrandEntry, ModelCount } from '../../api/filterCounts'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { isModelChosen, modelChange, ofKind } from '../filters/chosenFilters'
import { BrandModels } from './BrandModels'
import { trackCheckbox } from './FilterCounts'

const EVENT_NAME = 'Brand & Model'

/** Brands to choose as a whole or by their models. */
export const BrandModelList = ({ brands }: { brands: BrandEntry[] }) => (
  <ul className="divide-y divide-line">
    {brands.map(brand => (
      <BrandRow key={brand.id} brand={brand} />
    ))}
  </ul>
)

function BrandRow({ brand }: { brand: BrandEntry }) {
  const store = useHolder(BuyerFilterStore)
  const { filters } = useHolderState(store)
  const { id, name, count, models: found } = brand
  // Stays empty until BrandModels reports its models, which needs the row to have been open.
  const [loaded, setLoaded] = useState<ModelCount[]>([])
  // A brand that comes with found models starts open. Later changes to them do not open or close
  // the row, as the first value is read once.
  const [isOpen, setOpen] = useState(found.length > 0)
  const chosen = ofKind(filters, 'brand').find(other => other.id === id)
  /** To take one found model out of a whole brand, all its others must be known. */
  const [needsAll] = useState(found.length === 0 || chosen?.groups.length === 0)

  // A brand with only some models chosen also counts as chosen, so a tap on it asks for its
  // removal.
  function toggleBrand() {
    trackCheckbox(!chosen, EVENT_NAME, name)
    // Found models limit the choice to their groups. With none found and none loaded the list is
    // empty, the form a brand chosen as a whole has.
    const groups = groupsOf(found.length > 0 ? found : loaded)
    store.add({
      kind: 'FilterToggled',
      filter: { kind: 'brand', id, name, groups },
      selected: !chosen,
    })
  }

  function toggleModel({ group, name: model }: ModelCount, selected: boolean) {
    trackCheckbox(selected, EVENT_NAME, model)
    const tapped = { group, name: model, brandId: id }
    // modelChange supplies the filter and whether it is selected, worked out from the present
    // filters and the loaded groups. Those groups are empty when the row did not need all models.
    store.add({
      kind: 'FilterToggled',
      ...modelChange(filters, tapped, selected, groupsOf(loaded)),
    })
  }

  const row = (model: ModelCount) => (
    <ModelRow
      key={model.group}
      model={model}
      checked={isModelChosen(filters, id, model.group)}
      onChange={selected => toggleModel(model, selected)}
    />
  )
  // When all models are needed, BrandModels is used even if some were found: it fills the loaded
  // list, while the rows drawn are still only the found ones.
  return (
    <li>
      <div className="flex items-center">
        <CheckboxRow
          checked={!!chosen}
          onChange={toggleBrand}
          className="regular-16 min-w-0 grow wrap-anywhere"
        >
          {`${name} (${count})`}
        </CheckboxRow>
        <button
          type="button"
          aria-label={`Models of ${name}`}
          aria-expanded={isOpen}
          className="flex size-48 shrink-0 items-center justify-center"
          onClick={() => setOpen(!isOpen)}
        >
          <ChevronDown className={`transition-transform ${isOpen ? 'rotate-180' : ''}`} />
        </button>
      </div>
      {isOpen && !needsAll && found.map(row)}
      {isOpen && needsAll && (
        <BrandModels brandId={id} onLoaded={setLoaded}>
          {all => (found.length > 0 ? found : all).map(row)}
        </BrandModels>
      )}
    </li>
  )
}

const groupsOf = (models: ModelCount[]) => models.map(({ group }) => group)

type ModelRowProps = {
  model: ModelCount
  checked: boolean
  onChange: (checked: boolean) => void
}

/**
 * The rest of the props, checked and onChange, go straight to the checkbox.
 */
const ModelRow = ({ model, ...checkbox }: ModelRowProps) => (
  <CheckboxRow className="regular-14 pl-24 wrap-anywhere" {...checkbox}>
    {`${model.name} (${model.count})`}
  </CheckboxRow>
)
