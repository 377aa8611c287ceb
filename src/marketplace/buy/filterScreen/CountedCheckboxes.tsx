import { CheckboxRow } from '../../../widgets/choiceRows'
import type { CountedOption } from '../filters/filterOptions'
import { FilterCounts } from './FilterCounts'

const eventNames = { FUEL_F: 'Fuel-type', GVW_F: 'GVW', VEHICLE_LENGTH_F: 'Length-type' }

export const CountedCheckboxes = ({ kind }: { kind: keyof typeof eventNames }) => (
  <FilterCounts kind={kind} eventName={eventNames[kind]}>
    {(option, isOn, onToggle) => (
      <CheckboxRow key={option.text} checked={isOn} onChange={onToggle} className="regular-16">
        {`${rowLabel(option)} (${option.count})`}
      </CheckboxRow>
    )}
  </FilterCounts>
)

function rowLabel({ filter, text }: CountedOption): string {
  if (filter.kind !== 'length') return text
  return filter.text === '-1' ? 'अन्य' : `${text} ft`
}
