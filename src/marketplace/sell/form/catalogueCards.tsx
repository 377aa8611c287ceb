import { loads } from '../../../toolkit/requestHolder'
import { useHolderState, useOwn } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { LoadView } from '../../../widgets/LoadView'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { VehicleCatalogUseCases } from '../../api/sellerUseCases'
import type { SellListingForm } from '../listing/sellListingForm'
import { MarketChip } from './MarketChip'

type Truck = SellListingForm['truck']

class VehicleBrandsStore extends loads('VehicleBrands', (_: void, closed: AbortSignal) =>
  VehicleCatalogUseCases.fetchBrands(closed),
) {}
class VehicleModelsStore extends loads('VehicleModels', VehicleCatalogUseCases.fetchModels) {}

/** All brands, with the truck's own marked. */
export function BrandDisplayCard({ brandId }: { brandId: number | null }) {
  const store = useOwn(() => new VehicleBrandsStore())
  const state = useHolderState(store)
  useOpened(() => store.send())
  if (state.kind === 'VehicleBrandsFailed')
    return <LoadView failure={state.error} onRetry={() => store.send()} />
  if (state.kind !== 'VehicleBrandsLoaded') return <LoadView />
  return (
    <ul className="grid grid-cols-3 gap-8">
      {state.data.map(({ brand_id, brand_name, brand_logo_url: logo }) => (
        <MarketChip
          key={brand_id}
          label={brand_name ?? ''}
          picture={logo && <RemoteImage address={logo} alt="" height={44} className="max-w-full" />}
          isMarked={brand_id === brandId}
        />
      ))}
    </ul>
  )
}

const MOST_MODELS = 9

/** The truck's model among others of its brand. */
export function ModelDisplayCard({ truck: { brand_id, model, model_id } }: { truck: Truck }) {
  const store = useOwn(() => new VehicleModelsStore())
  const state = useHolderState(store)
  const load = () => store.send(brand_id!)
  useOpened(() => {
    if (brand_id !== null) load()
  })
  if (state.kind === 'VehicleModelsFailed') return <LoadView failure={state.error} onRetry={load} />
  if (state.kind === 'VehicleModelsLoading') return <LoadView />
  const all = state.kind === 'VehicleModelsLoaded' ? state.data : []
  const others = all.filter(other => other.model_id !== model_id).slice(0, MOST_MODELS - 1)
  return (
    <ul className="grid grid-cols-2 gap-8">
      {model && <MarketChip label={model} isMarked />}
      {others.map(({ model_id, model_name }) => (
        <MarketChip key={model_id} label={model_name ?? ''} isMarked={false} />
      ))}
    </ul>
  )
}

const YEARS = 20

export function PurchaseYearGrid({ year }: { year: string | null }) {
  const thisYear = new Date().getFullYear()
  const years = Array.from({ length: YEARS }, (_, back) => String(thisYear - back))
  return (
    <ul className="grid grid-cols-3 gap-8">
      {years.map(other => (
        <MarketChip key={other} label={other} isMarked={other === year} />
      ))}
    </ul>
  )
}
