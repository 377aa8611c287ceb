import { type ReactNode, useState } from 'react'
import type { SellListingStore } from '../listing/sellListingStore'
import { BrandDisplayCard, ModelDisplayCard, PurchaseYearGrid } from './catalogueCards'
import { DocumentsDisplayCard } from './DocumentsDisplayCard'
import { FormStepTile } from './FormStepTile'
import { FuelGvwCard } from './FuelGvwCard'

/** What is known of a truck by its number. The seller can look at it, but not change it. */
export function VehicleDetailTiles({ listing }: { listing: SellListingStore }) {
  const { truck } = listing.state.form
  const weight = truck.gvw !== null && `${truck.gvw} Kg`
  return (
    <>
      <DetailTile title="ट्रक ब्रांड" summary={truck.brand}>
        <BrandDisplayCard brandId={truck.brand_id} />
      </DetailTile>
      <DetailTile title="ट्रक मॉडल" summary={truck.model}>
        <ModelDisplayCard truck={truck} />
      </DetailTile>
      <DetailTile title="ख़रीदने का साल" summary={truck.model_year}>
        <PurchaseYearGrid year={truck.model_year} />
      </DetailTile>
      <DetailTile title="ईंधन; GVW" summary={[truck.fuel_type, weight].filter(Boolean).join(' | ')}>
        <FuelGvwCard fuel={truck.fuel_type} gvw={truck.gvw} />
      </DetailTile>
      <DetailTile title="कागज़ की जानकारी" summary="Received">
        <DocumentsDisplayCard vehicleNumber={listing.vehicleNumber} />
      </DetailTile>
    </>
  )
}

type DetailTileProps = { title: string; summary: string | null; children: ReactNode }

function DetailTile({ children, ...texts }: DetailTileProps) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <FormStepTile {...texts} isOpen={isOpen} onToggle={setIsOpen}>
      <p className="medium-14 mb-16 text-alert">आप इस डिटेल को बदल नहीं सकते</p>
      {children}
    </FormStepTile>
  )
}
