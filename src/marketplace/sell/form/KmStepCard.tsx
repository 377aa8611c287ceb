import { useState } from 'react'
import { formatIndianNumber } from '../../../core/formats'
import { Slider } from '../../../widgets/Slider'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { type StepCardProps, StepNextButton } from './StepNextButton'
import { useStepText } from './useStepText'

const USUAL_KM = 200_000

/** How far the truck has gone. The handle counts once the seller has let go of it. */
export function KmStepCard({ listing, onNext }: StepCardProps) {
  const [chosen, setChosen] = useStepText(listing, 'kmSelected', listing.state.form.vehicleKm ?? '')
  const [km, setKm] = useState(chosen === '' ? USUAL_KM : Number(chosen))
  const choose = (km: number) => {
    setChosen(String(km))
    MarketplaceTracker.trackClick('radio_btn', 'vehicle_details_fetching', 'km_range', {
      value: km,
    })
  }
  return (
    <>
      <div className="px-12 pt-40">
        <Slider
          label="किलोमीटर रीडिंग"
          min={0}
          max={500_000}
          step={10_000}
          value={km}
          tip={km => `${formatIndianNumber(km, 3)} Km`}
          onMove={setKm}
          onRelease={choose}
        />
      </div>
      <p className="regular-12 flex justify-between pt-4 text-grey">
        <span>0 Km</span>
        <span>5,00,000 Km</span>
      </p>
      <StepNextButton
        listing={listing}
        step="kmSelected"
        card="km_card"
        fields={chosen !== '' && { vehicleKm: chosen }}
        onNext={onNext}
      />
    </>
  )
}
