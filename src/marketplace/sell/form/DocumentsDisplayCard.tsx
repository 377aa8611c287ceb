import { formatDateText } from '../../../core/dateTexts'
import { useHolderState, useOwn } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { CheckboxRow } from '../../../widgets/choiceRows'
import { LoadView } from '../../../widgets/LoadView'
import { ListingDocumentsStore } from '../../sharedStores'
import { ReadOnlyField } from './ReadOnlyField'

/** Of the papers, in the order that the service lists them. */
const expiries = ['फिटनेस समाप्ति तारीख चुनें', 'बीमा समाप्ति तारीख चुनें', 'टैक्स समाप्ति तारीख चुनें']

export function DocumentsDisplayCard({ vehicleNumber }: { vehicleNumber: string }) {
  const store = useOwn(() => new ListingDocumentsStore())
  const state = useHolderState(store)
  const load = () => store.send(vehicleNumber)
  useOpened(load)
  if (state.kind === 'ListingDocumentsFailed')
    return <LoadView message="Documents not Available" onRetry={load} />
  if (state.kind !== 'ListingDocumentsLoaded') return <LoadView />
  const { documents, national_permit, state_permit } = state.data
  return (
    <div className="flex flex-col gap-16">
      {expiries.map((label, i) => {
        const date = formatDateText(documents[i]?.expiry_date ?? '', 'yyyy-MM-dd', 'd MMMM yyyy')
        return <ReadOnlyField key={label} label={label} value={date || '-----'} />
      })}
      <div className="regular-14">
        <p>परमिट के प्रकार चुनें</p>
        <div className="flex flex-wrap justify-between gap-x-8 text-dim">
          <CheckboxRow checked={!!national_permit}>राष्ट्रीय परमिट</CheckboxRow>
          <CheckboxRow checked={!!state_permit}>राज्य परमिट</CheckboxRow>
        </div>
      </div>
    </div>
  )
}
