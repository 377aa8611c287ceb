import { useState } from 'react'
import { loads } from '../../../toolkit/requestHolder'
import { Provide, useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { LoadView } from '../../../widgets/LoadView'
import { SearchField } from '../../../widgets/SearchField'
import { BrandSearchUseCase } from '../../api/filterCounts'
import { BrandModelList } from './BrandModelList'

/** All brands, or those that a text names. */
class BrandSearchStore extends loads('BrandSearch', BrandSearchUseCase.fetchBrands) {}

export const BrandSearchPanel = () => (
  <Provide holders={[[BrandSearchStore, () => new BrandSearchStore()]]}>
    <Panel />
  </Provide>
)

function Panel() {
  const brands = useHolder(BrandSearchStore)
  const state = useHolderState(brands)
  const [text, setText] = useState('')
  useOpened(() => brands.send(''))
  const failure = state.kind === 'BrandSearchFailed' && state.error
  return (
    <>
      <SearchField
        value={text}
        onChanged={setText}
        onSearch={typed => brands.send(typed)}
        placeholder="सर्च करें"
      />
      {state.kind === 'BrandSearchLoaded' ? (
        <BrandModelList brands={state.data} />
      ) : (
        <LoadView
          failure={failure}
          onRetry={failure ? () => brands.send(text.trim()) : undefined}
        />
      )}
    </>
  )
}
