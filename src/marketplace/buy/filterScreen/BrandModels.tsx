import type { ReactNode } from 'react'
import { loads } from '../../../toolkit/requestHolder'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { LoadView } from '../../../widgets/LoadView'
import { fetchBrandModels, type ModelCount } from '../../api/filterCounts'

class ModelGroupStore extends loads('ModelGroups', fetchBrandModels) {}

type BrandModelsProps = {
  brandId: number
  /** None before they are loaded. */
  models: ModelCount[]
  onLoaded: (models: ModelCount[]) => void
  children: (model: ModelCount) => ReactNode
}

/** The models of one brand. Each open brand loads its own. */
export function BrandModels({ models, children, ...loading }: BrandModelsProps) {
  if (models.length > 0) return models.map(children)
  return (
    <Provide holders={[[ModelGroupStore, () => new ModelGroupStore()]]}>
      <Loading {...loading} />
    </Provide>
  )
}

function Loading({ brandId, onLoaded }: Pick<BrandModelsProps, 'brandId' | 'onLoaded'>) {
  const store = useHolder(ModelGroupStore)
  const state = useHolderState(store)
  const load = () => store.send(brandId)
  useOpened(load)
  useHolderListener(store, state => {
    if (state.kind === 'ModelGroupsLoaded') onLoaded(state.data)
  })
  if (state.kind === 'ModelGroupsLoaded') return null
  const failure = state.kind === 'ModelGroupsFailed' && state.error
  return <LoadView failure={failure} onRetry={failure ? load : undefined} />
}
