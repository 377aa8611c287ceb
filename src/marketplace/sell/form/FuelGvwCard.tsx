import { RadioGroup, RadioRow } from '../../../widgets/choiceRows'
import { ReadOnlyField } from './ReadOnlyField'

const fuels = { PETROL: 'Petrol', DIESEL: 'Diesel', CNG: 'CNG' }

type FuelGvwCardProps = {
  fuel: string | null
  /** Kilograms. */
  gvw: number | null
}

export const FuelGvwCard = ({ fuel, gvw }: FuelGvwCardProps) => (
  <>
    <p className="regular-14">ईंधन प्रकार</p>
    <RadioGroup
      label="ईंधन प्रकार"
      className="medium-14 flex flex-wrap justify-between gap-x-8 text-muted"
    >
      {Object.entries(fuels).map(([key, label]) => (
        <RadioRow key={key} chosen={key === fuel}>
          {label}
        </RadioRow>
      ))}
    </RadioGroup>
    <ReadOnlyField label="ट्रक का GVW" value={gvw === null ? '-----' : `${gvw} Kg`} />
  </>
)
