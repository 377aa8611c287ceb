import { useState } from 'react'
import { formatIndianNumber } from '../../../core/formats'
import { Slider } from '../../../widgets/Slider'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { reopenStep, type StepCardProps, StepNextButton } from './StepNextButton'

/** How far the truck has gone. The handle counts once the seller has let go of it. */
export function KmStepCard({ listing, onNext }: StepCardProps) {
  const [km, setKm] = useState(200_000)
  const [chosen, setChosen] = useState<number>()
  const choose = (km: number) => {
    setChosen(km)
    reopenStep(listing, 'kmSelected')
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
      <p className="regular-12 flex justify-between pt-4 text-muted">
        <span>0 Km</span>
        <span>5,00,000 Km</span>
      </p>
      <StepNextButton
        listing={listing}
        step="kmSelected"
        card="km_card"
        fields={chosen !== undefined && { vehicleKm: String(chosen) }}
        onNext={onNext}
      />
    </>
  )
}
