import type { ReactNode } from 'react'
import { loads } from '../../../toolkit/requestHolder'
import { useHolderListener, useHolderState, useOwn } from '../../../toolkit/scope'
import { fetchBrandModels, type ModelCount } from '../../api/filterCounts'
import { Recounted } from './Recounted'

class ModelGroupStore extends loads('ModelGroups', fetchBrandModels) {}

type BrandModelsProps = {
  brandId: number
  onLoaded: (models: ModelCount[]) => void
  children: (models: ModelCount[]) => ReactNode
}

/** The models of one brand. Each open brand loads its own. */
export function BrandModels({ brandId, onLoaded, children }: BrandModelsProps) {
  const store = useOwn(() => new ModelGroupStore())
  const state = useHolderState(store)
  useHolderListener(store, state => {
    if (state.kind === 'ModelGroupsLoaded') onLoaded(state.data)
  })
  return (
    <Recounted state={state} onAsk={() => store.send(brandId)}>
      {children}
    </Recounted>
  )
}
