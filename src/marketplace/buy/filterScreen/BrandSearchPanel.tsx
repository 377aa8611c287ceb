import { useState } from 'react'
import { loads } from '../../../toolkit/requestHolder'
import { Provide, useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { LoadView } from '../../../widgets/LoadView'
import { SearchField } from '../../../widgets/SearchField'
import { BrandSearchUseCase } from '../../api/filterCounts'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { BrandModelList } from './BrandModelList'

/** All brands, or those that a text names. */
class BrandSearchStore extends loads('BrandSearch', BrandSearchUseCase.fetchBrands) {}

export const BrandSearchPanel = () => (
  <Provide holders={[[BrandSearchStore, () => new BrandSearchStore()]]}>
    <Panel />
  </Provide>
)

function Panel() {
  const store = useHolder(BuyerFilterStore)
  const brands = useHolder(BrandSearchStore)
  const state = useHolderState(brands)
  const [text, setText] = useState(store.brandSearchText)
  const search = () => brands.send(text.trim())
  useOpened(search)
  const change = (typed: string) => {
    store.brandSearchText = typed
    setText(typed)
  }
  const failure = state.kind === 'BrandSearchFailed' && state.error
  return (
    <>
      <SearchField
        value={text}
        onChanged={change}
        onSearch={typed => brands.send(typed)}
        placeholder="सर्च करें"
      />
      {state.kind === 'BrandSearchLoaded' ? (
        <BrandModelList brands={state.data} />
      ) : (
        <LoadView failure={failure} onRetry={failure ? search : undefined} />
      )}
    </>
  )
}
