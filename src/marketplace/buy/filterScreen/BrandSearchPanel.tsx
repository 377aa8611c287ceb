import { useState } from 'react'
import { loads } from '../../../toolkit/requestHolder'
import { useHolder, useHolderState, useOwn } from '../../../toolkit/scope'
import { SearchField } from '../../../widgets/SearchField'
import { BrandSearchUseCase } from '../../api/filterCounts'
import { NothingFound } from '../../widgets/NothingFound'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { BrandModelList } from './BrandModelList'
import { Recounted } from './Recounted'

/** All brands, or those that a text names. */
class BrandSearchStore extends loads('BrandSearch', BrandSearchUseCase.fetchBrands) {}

export function BrandSearchPanel() {
  const store = useHolder(BuyerFilterStore)
  const [text, setText] = useState(store.brandSearchText)
  const [searched, setSearched] = useState(text.trim())
  const change = (typed: string) => {
    store.brandSearchText = typed
    setText(typed)
  }
  return (
    <>
      <SearchField value={text} onChanged={change} onSearch={setSearched} placeholder="सर्च करें" />
      <div>
        <Brands key={searched} text={searched} />
      </div>
    </>
  )
}

function Brands({ text }: { text: string }) {
  const brands = useOwn(() => new BrandSearchStore())
  const state = useHolderState(brands)
  return (
    <Recounted state={state} onAsk={() => brands.send(text)}>
      {found => (found.length > 0 ? <BrandModelList brands={found} /> : <NothingFound />)}
    </Recounted>
  )
}
